#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "common/Data/PropertyAddition.h"
#include "common/Data/Row.h"
#include "common/Rules/AttackMode.h"

namespace salient {

/// A combination that a side has earned: a row of `GroupSkillTemp`, with the beneficiaries of its twins joined to it.
struct GroupSkill {
    std::string skillName;
    int starSoldier = 0;
    std::vector<int> needSoldier;
    std::vector<int> benefitSoldier;
    PropertyAddition bonus;  ///< Fractions.

    static GroupSkill of(const Row& row);
};

/// The combinations of a side in the order of their show, one row for each star. Only the rows of a beneficiary's own
/// star will find a recipient.
std::vector<GroupSkill> collectGroupSkills(Side side, const Armies& armies);

/// The first unit of a side that counts as a troop template in combinations.
std::optional<Slot> findGroupMember(int templateId, Side side, const Armies& armies);

/// The unit that gets a row's bonus as one of its beneficiaries: nothing when it is absent, has another star than the
/// row, or is not among the needed units.
std::optional<Slot> findBeneficiary(const GroupSkill& skill, int templateId, Side side, const Armies& armies);

/// Adds a row's bonus to a unit for the rest of the battle. Its `maxhp` stays as it is.
void setBenefit(const GroupSkill& skill, Combatant& unit);

/// The texts of a row's bonuses, such as "攻击+10%"; none for a bonus of 0.
std::vector<std::string> benefitTexts(const GroupSkill& skill, std::string_view sign = "+");

}  // namespace salient
