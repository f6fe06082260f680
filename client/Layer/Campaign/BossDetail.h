#pragma once

#include "client/Widget/Overlay.h"
#include "common/Data/Row.h"

namespace salient {

/// The strip of what a boss may drop. Its middle lies at its position.
class BossGetList : public Node {
public:
    /// `mayReward` is an award string.
    explicit BossGetList(std::string_view mayReward);
};

/// The popup of a boss chapter, which has one stage: the boss, the cost, the attempts and tickets left, and the fight.
/// A boss that is not open is shown locked, and cannot be fought.
class BossDetail : public Veil {
public:
    BossDetail(int bigChapterID, int chapter);

private:
    void drawBoss();
    void refresh();
    void fight();
    void enter();

    const Row& stage_;
    Node* panel_;
};

}  // namespace salient
