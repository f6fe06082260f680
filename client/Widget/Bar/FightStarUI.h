#pragma once

#include "client/Com/Engine.h"
#include "common/Rules/FightStarCheck.h"

namespace engine {
class Skeleton;
}

namespace salient {

/// The three stars of a running stage, which break as its conditions fail and are whole again once all are met. About
/// 110 by 36 points, centred on its position.
class FightStarUI : public Node {
public:
    FightStarUI();

    int curStar() const { return curStar_; }
    /// Shows so many stars.
    void show(int count);

private:
    engine::Skeleton* animation_;
    int curStar_ = FightStarCheck::kMaxStars;
};

}  // namespace salient
