/*
 * Draws enemy armies of troops in two steps. `endlessEnemy` turns a floor, a difficulty and the
 * player's level into a plan, and `rollTroopArmy` rolls a quality for each occupation in it, picks
 * a troop of that quality and scales its stats with `unitOf`. The dice are used in a fixed order,
 * quality first and then troop, so the same rolls give the same army.
 */
#include "common/Rules/TroopArmy.h"

#include <algorithm>
#include <optional>

#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

constexpr int kOddsRange = 100;
constexpr double kPerCent = 100;
constexpr double kWholeCoefficient = 10000;

struct Odds {
    int start = 0;   ///< The quality,
    int random = 0;  ///< and its weight.
};

/// By rising weight; equal ones keep their order.
std::vector<Odds> parseOdds(std::string_view text) {
    std::vector<Odds> odds;
    for (const std::string& item : Tool::stringSplit(text, '|')) {
        const auto parts = Tool::splitIntegers(item, ',');
        // An item that is not a pair, such as an empty one, is dropped.
        if (parts.size() == 2) odds.push_back({parts[0], parts[1]});
    }
    std::ranges::stable_sort(odds, {}, &Odds::random);
    return odds;
}

// Adds up the weights until they pass the roll. "1,61|2,40" is sorted to quality 2 before quality
// 1, so rolls 0 to 39 give 2 and rolls 40 to 100 give 1. A roll that the sum never passes gives
// nothing.
std::optional<int> rollQuality(const std::vector<Odds>& odds, const Dice& dice) {
    const int roll = dice(0, kOddsRange);
    int sum = 0;
    for (const Odds& entry : odds) {
        sum += entry.random;
        if (roll < sum) return entry.start;
    }
    return std::nullopt;
}

UnitSpec unitOf(const Row& troop, const TroopArmyPlan& plan) {
    const int tempID = troop.integer("tempID");
    const Row& stats = DataManager::requireItem("SoldierLevelProperty", "soldierTempID", tempID, "level", plan.level);
    const auto share = [&](std::string_view stat, std::string_view coefficient, double percent) {
        // The coefficient counts in ten-thousandths and divides, so a smaller one makes a stronger
        // unit: a stat of 500 with 5000 and 80 per cent becomes 500 / 0.5 * 0.8 = 800.
        return stats.number(stat) / (troop.number(coefficient) / kWholeCoefficient) * (percent / kPerCent);
    };
    UnitSpec unit;
    unit.id = tempID;
    unit.level = plan.level;
    unit.jieduan = DataManager::getJieDuan(Occupation{troop.integer("occupation")}, plan.level);
    unit.property = MainStats{share("hpMax", "renewCoefficient", plan.percent.hpMax),
                              share("physicAttack", "attackCoefficient", plan.percent.physicAttack),
                              share("physicDefense", "defenseCoefficient", plan.percent.physicDefense),
                              share("attackSpeed", "speedCoefficient", plan.percent.attackSpeed)};
    return unit;
}

/// The enemy's line-up grows with the player's.
std::vector<Occupation> enemyLineUp(int playerLevel) {
    using enum Occupation;
    if (playerLevel < 25) return {Infantry, Tank, Artillery};
    if (playerLevel < 40) return {Infantry, Tank, Tank, Artillery};
    if (playerLevel < 60) return {Infantry, Infantry, Tank, Tank, Artillery};
    return {Infantry, Infantry, Tank, Tank, Artillery, Artillery};
}

std::string_view oddsColumn(int difficulty) {
    switch (difficulty) {
        case 1: return "easyStarOdds";
        case 2: return "normalStarOdds";
        // Any difficulty other than 1 and 2 reads the hard column.
        default: return "hardStarOdds";
    }
}

}  // namespace

TroopArmyPlan endlessEnemy(int floor, int difficulty, int playerLevel) {
    const Row& row = DataManager::requireItem("WuXianTiaoZhanTemp", "tempID", floor);
    // The plan's `odds` only views the row's text; it stays valid because template rows live as
    // long as the program.
    return {.occupations = enemyLineUp(playerLevel),
            .odds = row.text(oddsColumn(difficulty)),
            .percent = {row.number("weakenCoefficient"), row.number("weakenCoefficient2"),
                        row.number("weakenCoefficient3"), row.number("weakenCoefficient4")},
            .level = playerLevel};
}

std::map<Slot, UnitSpec> rollTroopArmy(const TroopArmyPlan& plan, const Dice& dice) {
    const std::vector<Odds> odds = parseOdds(plan.odds);
    std::map<Slot, UnitSpec> army;
    for (const Occupation occupation : plan.occupations) {
        const std::optional<int> quality = rollQuality(odds, dice);
        if (!quality) continue;
        const Rows& troops =
            DataManager::getDataTableByTowKeys("ShuJuKu", "starLevel", *quality, "occupation", occupation);
        if (troops.empty()) continue;
        // The pick counts from 1 to the number of troops, both included, hence the `- 1` below.
        // Two units may be the same troop.
        const int pick = dice(1, static_cast<int>(troops.size()));
        // The army's size names the next free slot, so a skipped occupation leaves no gap. A plan
        // may therefore bring at most nine units, one for each entry of `kSlots`.
        army.emplace(kSlots[army.size()], unitOf(*troops[pick - 1], plan));
    }
    return army;
}

}  // namespace salient
