#pragma once

#include "client/Com/Engine.h"

namespace salient {

struct PointCountOptions {
    /// The highlighted dot, counted from 1.
    int curPoint = 1;
    int maxPoint = 5;
    /// The distance from dot to dot.
    float magin = 20;
    float scale = 1;
};

/// A row of page dots, one of them highlighted. Its position is the middle of the first.
class PointCount : public Node {
public:
    explicit PointCount(const PointCountOptions& options = {});

    void setCurPoint(int point);
    int getCurPoint() const { return curPoint_; }

private:
    Node* highlight_;
    float magin_;
    int curPoint_ = 1;
};

}  // namespace salient
