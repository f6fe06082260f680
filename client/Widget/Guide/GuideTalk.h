#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Row.h"

namespace salient {

/// The speaker, the picture and the bubble of one `newGuide` row, placed in design points.
class GuideTalk : public Node {
public:
    GuideTalk(const Row& row, bool showsBubble);

    /// Moves the bubble below `area`, or else above it, if it would cover it.
    void keepClear(const Rect& area);

private:
    void addSpeaker(const Row& row, Vec2 foot, bool mirrored);
    void addBubble(const std::string& words, Vec2 middle, bool pointsRight);

    Node* bubble_ = nullptr;
};

}  // namespace salient
