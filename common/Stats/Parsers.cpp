#include "common/Stats/Parsers.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

using Constant::CardProperty;

constexpr double kPerCent = 100;
constexpr double kPerMille = 1000;

void applyStarBonus(PropertyAddition& total, std::string_view starList, std::string_view upStarProperty) {
    const Row* star = DataManager::getDataItem("StarUpgradeTemp", "star", Tool::stringSplit(starList, '|').front());
    if (!star) return;
    const CardProperty raised{Tool::toInt(upStarProperty)};
    if (raised == CardProperty::IGNORE_DEFENSE) total.ignoringDefense = star->number("ignoringDefense");
    if (raised == CardProperty::HARM_DEC) total.damageReduction = star->number("damageReduction");
}

/// `dyProperty` is "star|...#code,amount,grade|code,amount,grade".
void applyDyProperty(PropertyAddition& total, std::string_view dyProperty, std::string_view upStarProperty) {
    const auto parts = Tool::stringSplit(dyProperty, '#');
    if (!parts[0].empty()) applyStarBonus(total, parts[0], upStarProperty);
    if (parts.size() < 2) return;

    for (const std::string& entry : Tool::stringSplit(parts[1], '|')) {
        const auto fields = Tool::stringSplit(entry, ',');
        double* attribute = total.field(CardProperty{Tool::toInt(fields[0])});
        if (attribute && fields.size() > 1) *attribute += Tool::ston(fields[1]);
    }
}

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
    std::erase_if(rewarded, [](const AttainmentSnap& achievement) { return achievement.reward != 1; });
    return getAddition(rewarded);
}

PropertyAddition EquipPropertyParser::getParser(std::span<const BagGoodsSnap> worn) {
    PropertyAddition total;
    for (const BagGoodsSnap& place : worn) {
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
            bonus.hpMax += skill->number("hpMaxPer") / kPerCent;
            bonus.physicAttack += skill->number("physicAttackPer") / kPerCent;
            bonus.physicDefense += skill->number("physicDefensePer") / kPerCent;
            bonus.attackSpeed += skill->number("attackSpeedPer") / kPerCent;
        }
        bonuses[card->soldierID] = bonus;
    }
    return bonuses;
}

}  // namespace salient
