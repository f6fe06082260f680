#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Row.h"

namespace salient {

/// The speaker, the picture and the bubble of one `newGuide` row, placed in design points.
class GuideTalk : public Node {
public:
    GuideTalk(const Row& row, bool showsBubble);

private:
    void addSpeaker(const Row& row, Vec2 foot, bool mirrored);
    void addBubble(const std::string& words, Vec2 middle, bool pointsRight);
};

}  // namespace salient
