#pragma once

#include <vector>

#include "client/Global/Commanders.h"
#include "common/Rules/CommanderSkill.h"

namespace salient {

/// A skill as its page shows it.
struct SkillView {
    const Row* row;   ///< Of its present level,
    const Row* next;  ///< and of the next one; null at the top.
    SkillCondition condition;
    bool isMet;  ///< The saved line-up meets the condition.
    Id skillID;  ///< None unless the commander is owned.

    int level() const { return row->integer("level"); }
};

/// What the skill page shows of a commander, as it was when this was made.
class CommanderSkillController {
public:
    explicit CommanderSkillController(int leaderTempID);

    bool isUnLock() const { return isUnLock_; }
    int skillPoint() const { return skillPoint_; }
    const std::vector<SkillView>& skillData() const { return skillData_; }
    /// The troops of the saved line-up.
    const std::vector<LineUpTroop>& formation() const { return formation_; }
    /// The points spent on all skills, and the diamonds that take them back.
    int clearPoint() const;
    static int cleanSkillPointCost();

private:
    SkillView viewOf(int skillTempID, Id skillID) const;

    bool isUnLock_;
    int skillPoint_;
    std::vector<LineUpTroop> formation_;
    std::vector<SkillView> skillData_;
};

}  // namespace salient
