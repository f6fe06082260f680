/*
 * Turns achievements, worn equipment and group skills into `PropertyAddition` values, each by its
 * own rule. Achievements and group skills are scaled down to fractions, while equipment amounts
 * are taken as they stand. Worn equipment and the query for a single item share one path for star
 * and refined attributes, so both read the `dyProperty` text alike. Attribute codes are turned
 * into fields by `field`, and a code without one is skipped.
 */
#include "common/Stats/Parsers.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Stats/DyProperty.h"

namespace salient {
namespace {

using Constant::CardProperty;

constexpr double kPerCent = 100;
constexpr double kPerMille = 1000;

// Assigns instead of adding, so a later item replaces the bonus of an earlier one that raises the
// same attribute: 0.02 and then 0.03 leaves 0.03. A star of 0, or one without a row, leaves the
// total untouched.
void applyStarBonus(PropertyAddition& total, int starNumber, std::string_view upStarProperty) {
    const Row* star = starNumber > 0 ? DataManager::getDataItem("StarUpgradeTemp", "star", starNumber) : nullptr;
    if (!star) return;
    const CardProperty raised{Tool::toInt(upStarProperty)};
    if (raised == CardProperty::IGNORE_DEFENSE) total.ignoringDefense = star->number("ignoringDefense");
    if (raised == CardProperty::HARM_DEC) total.damageReduction = star->number("damageReduction");
}

void applyDyProperty(PropertyAddition& total, std::string_view dyProperty, std::string_view upStarProperty) {
    const DyProperty property = DyProperty::parse(dyProperty);
    // The star goes first because it assigns: after the loop it could wipe out what this item's
    // refined entries had added to the same attribute.
    applyStarBonus(total, property.star, upStarProperty);
    for (const RefinedProperty& entry : property.refined) {
        if (double* attribute = total.field(CardProperty{entry.code})) *attribute += entry.value;
    }
}

// The caller has already picked rows whose `starSoldier` equals the card's star, so the first test
// asks whether that star reaches `unlockStar`. Then each template in `needSoldier` must be in the
// line-up: "12|15" needs a card of both.
bool isActive(const Row& groupSkill, const std::vector<const SoldierSnap*>& lineUp) {
    const auto isLinedUp = [&](const std::string& needed) {
        return std::ranges::count(lineUp, Tool::toInt(needed), &SoldierSnap::tempID) > 0;
    };
    return groupSkill.integer("starSoldier") >= groupSkill.integer("unlockStar") &&
           std::ranges::all_of(Tool::stringSplit(groupSkill.text("needSoldier"), '|'), isLinedUp);
}

}  // namespace

PropertyAddition AchievementParser::getAddition(std::span<const AttainmentSnap> achievements) {
    PropertyAddition best;
    for (const AttainmentSnap& achievement : achievements) {
        const Row& row = DataManager::requireItem("ChengJiu", "tempID", achievement.tempID);
        if (double* attribute = best.field(CardProperty{row.integer("attributeType")})) {
            *attribute = std::max(*attribute, row.number("attributeNumber") / kPerMille);
        }
    }
    return best;
}

PropertyAddition AchievementParser::getRewardedAddition(std::span<const AttainmentSnap> achievements) {
    std::vector<AttainmentSnap> rewarded(achievements.begin(), achievements.end());
    // A `reward` of 1 marks one that has been taken. The filter works on a copy, as the span is
    // read-only.
    std::erase_if(rewarded, [](const AttainmentSnap& achievement) { return achievement.reward != 1; });
    return getAddition(rewarded);
}

PropertyAddition EquipPropertyParser::getParser(std::span<const BagGoodsSnap> worn) {
    PropertyAddition total;
    for (const BagGoodsSnap& place : worn) {
        // An empty place gives nothing. A filled one must have a row for its exact level, which
        // also names the attribute that its star raises.
        if (!place.snap) continue;
        const GoodsSnap& item = *place.snap;
        const Row& row =
            DataManager::requireItem("EquipLevelTemp", "tempID", item.goodsTempID, "equipLevel", item.level);
        total.hpMax += row.number("hp");
        total.physicAttack += row.number("physicAttack");
        total.physicDefense += row.number("physicDefense");
        total.attackSpeed += row.number("attackSpeed");
        total.DefenseCrit += row.number("DefenseCrit");
        applyDyProperty(total, item.dyProperty, row.text("upStarProperty"));
    }
    return total;
}

PropertyAddition EquipPropertyParser::getDyPropertyPaser(std::string_view dyProperty, std::string_view upStarProperty) {
    PropertyAddition addition;
    applyDyProperty(addition, dyProperty, upStarProperty);
    return addition;
}

std::map<Id, PropertyAddition> SkillPropertyParser::getParser(const std::vector<const SoldierSnap*>& lineUp) {
    std::map<Id, PropertyAddition> bonuses;
    for (const SoldierSnap* card : lineUp) {
        PropertyAddition bonus;
        for (const Row* skill : DataManager::getDataTableByTowKeys("GroupSkillTemp", "benefitSoldier", card->tempID,
                                                                   "starSoldier", card->star)) {
            if (!isActive(*skill, lineUp)) continue;
            // A card's active skills add up: 5 and 10 per cent give 0.15.
            bonus.hpMax += skill->number("hpMaxPer") / kPerCent;
            bonus.physicAttack += skill->number("physicAttackPer") / kPerCent;
            bonus.physicDefense += skill->number("physicDefensePer") / kPerCent;
            bonus.attackSpeed += skill->number("attackSpeedPer") / kPerCent;
        }
        // Stored even when no skill is active, so that each card of the line-up has an entry.
        bonuses[card->soldierID] = bonus;
    }
    return bonuses;
}

}  // namespace salient
