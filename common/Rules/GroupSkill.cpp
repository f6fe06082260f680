/*
 * Finds the combinations that a side's army has earned and applies their bonuses.
 * `collectGroupSkills` reads the rows of each unit's combinations, keeps the earned ones and
 * merges twins. For each beneficiary of a held row, `findBeneficiary` then tells which unit, if
 * any, is to be passed to `setBenefit`. Reading, adding and describing a bonus all go through
 * `kBonuses`, so they cover the same stats.
 */
#include "common/Rules/GroupSkill.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "common/Data/DataManager.h"
#include "common/Rules/Combatant.h"

namespace salient {
namespace {

constexpr int kTopStar = 7;

// This order sets the order of the collected rows, and which unit is found when a template stands
// in several slots.
constexpr std::array kFrontColumnFirst{Slot::s1, Slot::s4, Slot::s7, Slot::s2, Slot::s5,
                                       Slot::s8, Slot::s3, Slot::s6, Slot::s9};

struct Bonus {
    std::string_view column;
    double PropertyAddition::*field;
    std::string_view name;
};

// A new bonus needs only an entry here. The texts come out in this order.
constexpr auto kBonuses = std::to_array<Bonus>({
    {"physicAttackPer", &PropertyAddition::physicAttack, "攻击"},
    {"physicDefensePer", &PropertyAddition::physicDefense, "防御"},
    {"hpMaxPer", &PropertyAddition::hpMax, "血量"},
    {"attackSpeedPer", &PropertyAddition::attackSpeed, "速度"},
    {"hitPer", &PropertyAddition::hit, "命中"},
    {"dodgePer", &PropertyAddition::dodge, "闪避"},
    {"criticalGaiLvPer", &PropertyAddition::criticalGaiLv, "暴击"},
    {"defenseCritPer", &PropertyAddition::DefenseCrit, "暴击抵抗"},
    {"criticalBeiLvPer", &PropertyAddition::criticalBeiLv, "暴击倍率"},
});

bool isEarned(const GroupSkill& skill, int unlockStar, Side side, const Armies& armies) {
    const auto beneficiary = findGroupMember(skill.benefitSoldier.front(), side, armies);
    // Only a beneficiary that is present can fail the star test; an absent one blocks the row only
    // if it is also needed. `benefitSoldier` must not be empty, and `GroupSkill::of` puts exactly
    // one id there.
    if (beneficiary && armies({side, *beneficiary})->starLevel < unlockStar) return false;
    return std::ranges::all_of(skill.needSoldier,
                               [&](int id) { return findGroupMember(id, side, armies).has_value(); });
}

/// A combination counts once: a twin of a row that is already held only adds its beneficiary to it.
void activate(GroupSkill skill, std::vector<GroupSkill>& held) {
    // The bonus is not compared: the row that came first keeps its own for all beneficiaries.
    const auto twin = std::ranges::find_if(held, [&](const GroupSkill& other) {
        return other.skillName == skill.skillName && other.needSoldier == skill.needSoldier &&
               other.starSoldier == skill.starSoldier;
    });
    // Read before `skill` is moved from.
    const int beneficiary = skill.benefitSoldier.front();
    if (twin == held.end()) {
        held.push_back(std::move(skill));
    } else if (std::ranges::count(twin->benefitSoldier, beneficiary) == 0) {
        twin->benefitSoldier.push_back(beneficiary);
    }
}

}  // namespace

GroupSkill GroupSkill::of(const Row& row) {
    GroupSkill skill{.skillName = row.text("skillName"),
                     .starSoldier = row.integer("starSoldier"),
                     .needSoldier = row.integers("needSoldier"),
                     .benefitSoldier = {row.integer("benefitSoldier")},
                     .bonus = {}};
    // The table holds per cent: 10 becomes 0.1.
    for (const Bonus& bonus : kBonuses) skill.bonus.*bonus.field = row.number(bonus.column) * 0.01;
    return skill;
}

std::vector<GroupSkill> collectGroupSkills(Side side, const Armies& armies) {
    std::vector<GroupSkill> held;
    for (Slot slot : kFrontColumnFirst) {
        const Combatant* unit = armies({side, slot});
        if (!unit) continue;
        for (int id : unit->groupSkill) {
            // Rows of several stars can be held at once, and stars without a row are skipped.
            for (int star = 1; star <= kTopStar; ++star) {
                const Row* row = DataManager::getDataItemByTwoKey("GroupSkillTemp", "tempID", id, "starSoldier", star);
                if (!row) continue;
                GroupSkill skill = GroupSkill::of(*row);
                if (isEarned(skill, row->integer("unlockStar"), side, armies)) activate(std::move(skill), held);
            }
        }
    }
    return held;
}

std::optional<Slot> findGroupMember(int templateId, Side side, const Armies& armies) {
    for (Slot slot : kFrontColumnFirst) {
        const Combatant* unit = armies({side, slot});
        // The left side is matched by `tempID`, the other by `tempTotalID`.
        if (unit && (side == Side::Left ? unit->tempID : unit->tempTotalID) == templateId) return slot;
    }
    return std::nullopt;
}

std::optional<Slot> findBeneficiary(const GroupSkill& skill, int templateId, Side side, const Armies& armies) {
    const auto slot = findGroupMember(templateId, side, armies);
    // The star must be equal, not just high enough: a unit of star 3 takes the row of star 3 and
    // none of the lower ones held beside it, so the stars do not stack.
    const bool qualifies = slot && armies({side, *slot})->starLevel == skill.starSoldier &&
                           std::ranges::count(skill.needSoldier, templateId) > 0;
    return qualifies ? slot : std::nullopt;
}

// Each call adds again, so a row must be applied once for each beneficiary.
void setBenefit(const GroupSkill& skill, Combatant& unit) {
    for (const Bonus& bonus : kBonuses) unit.groupSkillAddition.*bonus.field += skill.bonus.*bonus.field;
}

std::vector<std::string> benefitTexts(const GroupSkill& skill, std::string_view sign) {
    std::vector<std::string> texts;
    for (const Bonus& bonus : kBonuses) {
        const double fraction = skill.bonus.*bonus.field;
        // Fourteen digits hide the error of the fraction: 0.07 * 100 prints as 7.
        if (fraction != 0) texts.push_back(fmt::format("{}{}{:.14g}%", bonus.name, sign, fraction * 100));
    }
    return texts;
}

}  // namespace salient
