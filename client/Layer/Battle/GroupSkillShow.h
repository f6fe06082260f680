#pragma once

#include <array>
#include <functional>
#include <vector>

#include "client/Layer/Battle/Battlefield.h"
#include "common/Rules/GroupSkill.h"

namespace salient {

class SkeletonPlayer;

/// The show that opens a fight: each side's combinations are announced one after another, and give their bonuses as
/// they come up. It takes every touch meanwhile, and a tap hurries it.
class GroupSkillShow : public Node {
public:
    /// Collects the combinations of the armies as they stand.
    explicit GroupSkillShow(Battlefield& field);

    /// `done` runs once, when the side with more combinations is through; the other may go on for a while.
    void FightGroupSkillBegin(std::function<void()> done);

private:
    struct Programme {
        Side side;
        std::vector<GroupSkill> rows;
        std::size_t current = 0;
        int banners = 0;  ///< How far down the last banner of the present quick batch hangs.
        bool isFull = false;
    };

    void showSkillAnimation(Programme& programme);
    void advance(Programme& programme);
    void quickShowGroupSkill(bool isTap);
    void showQuickly(Programme& programme, const GroupSkill& row);
    void GroupSkillEnd();

    BattleUnit* beneficiary(const GroupSkill& row, int templateId, Side side) const;
    void benefit(const GroupSkill& row, BattleUnit& unit);
    /// Hangs a banner `rung` places below the top one.
    SkeletonPlayer& hangBanner(Side side, int rung, const std::string& title);

    Battlefield& field_;
    std::array<Programme, kSides.size()> programmes_;
    Side decidingSide_;
    bool isQuick_ = false;
    Ref<Node> touchLayer_;
    std::function<void()> done_;
};

}  // namespace salient
