/*
 * Joins the skill rows of a troop at one star with the standing of the troops that they need. That
 * standing is read when an entry is built, so entries must be made anew after the line-up changes.
 */
#include "client/Global/GroupSkills.h"

#include <algorithm>

#include "common/Data/DataManager.h"

namespace salient {

GroupSkillEntry::GroupSkillEntry(const Row& row) : row(&row) {
    for (int tempID : row.integers("needSoldier")) needed.push_back({tempID, Tool::getTempIdInFormation(tempID)});
}

bool GroupSkillEntry::isUnlocked() const {
    return row->integer("unlockStar") <= row->integer("starSoldier");
}

bool GroupSkillEntry::isActive() const {
    // A skill that needs no troops is active once unlocked.
    return isUnlocked() &&
           std::ranges::all_of(needed, [](const NeededTroop& troop) { return troop.use == TemplateUse::InFormation; });
}

std::vector<GroupSkillEntry> groupSkillsOf(int tempID, int star) {
    std::vector<GroupSkillEntry> entries;
    for (const Row* row :
         DataManager::getDataTableByTowKeys("GroupSkillTemp", "benefitSoldier", tempID, "starSoldier", star)) {
        entries.emplace_back(*row);
    }
    // Skills with the same unlock star keep the table's order.
    std::ranges::stable_sort(entries, {},
                             [](const GroupSkillEntry& entry) { return entry.row->integer("unlockStar"); });
    return entries;
}

}  // namespace salient
