/*
 * Takes a snapshot of a commander's skills by joining his record with the skill table and testing
 * each condition against the saved line-up. Later changes do not reach it, so its user makes a new
 * one to see them.
 */
#include "client/Layer/Commander/CommanderSkillController.h"

#include "base/Error.h"
#include "client/Global/Troops.h"
#include "common/Data/DataManager.h"

namespace salient {

CommanderSkillController::CommanderSkillController(int leaderTempID) : formation_(Tool::getFormationID()) {
    const CommanderEntry* commander = PlayerInfo::getCommanderByID(leaderTempID);
    base::require(commander, "there is no commander {}", leaderTempID);
    isUnLock_ = commander->isUnLock;
    skillPoint_ = commander->skillPoint;
    if (isUnLock_) {
        for (const SkillSnap& skill : commander->skillSnapList)
            skillData_.push_back(viewOf(skill.tempID, skill.skillID));
    } else {
        // A commander not owned has only template IDs, so his views carry an empty skill ID.
        for (const int skill : commander->skillList) skillData_.push_back(viewOf(skill, {}));
    }
}

SkillView CommanderSkillController::viewOf(int skillTempID, Id skillID) const {
    const auto rowOf = [](int id) { return DataManager::getDataItem("ZhiHuiGuanSkillTemp", "tempID", id); };
    const Row* row = rowOf(skillTempID);
    base::require(row, "无法获取到{}相对应的指挥官技能数据!", skillTempID);
    SkillCondition condition = SkillCondition::of(*row);
    // Tested before `condition` is moved into the view.
    const bool isMet = condition.isMetBy(formation_);
    // A missing next row is allowed and stays null, while the skill's own row is required.
    return {row, rowOf(row->integer("nextSkill")), std::move(condition), isMet, skillID};
}

int CommanderSkillController::clearPoint() const {
    int spent = 0;
    // Each level counts as one point: levels 3, 1 and 0 give 4.
    for (const SkillView& skill : skillData_) spent += skill.level();
    return spent;
}

int CommanderSkillController::cleanSkillPointCost() {
    const Rows& prices = DataManager::getTempData("OtherConfigure");
    base::require(!prices.empty() && !prices.front()->text("cleanSkillPointCost").empty(), "洗点花费为空!!");
    return prices.front()->integer("cleanSkillPointCost");
}

}  // namespace salient
