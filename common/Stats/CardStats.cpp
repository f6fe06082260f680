/*
 * Works out a card's stats and its fight value. `baseStats` joins the troop's level row with
 * `starBonus`, `cardStats` adds the equipment, `withBonus` derives the extra that fractions bring,
 * and `fightValueOf` weighs four stats into one number.
 */
#include "common/Stats/CardStats.h"

#include <fmt/format.h>

#include <cmath>

#include "common/Data/DataManager.h"
#include "common/Stats/Parsers.h"

namespace salient {
namespace {

/// Tenths of a point of fight value for one point of each stat.
constexpr MainStats kFightValueWeights{.hpMax = 2, .physicAttack = 10, .physicDefense = 8, .attackSpeed = 5};

/// Keeps a product such as 100 × 0.29, which comes out just below 29, from losing a whole point.
constexpr double kRoundingSlack = 1e-9;

std::string_view starColumnPrefix(Occupation occupation) {
    switch (occupation) {
        case Occupation::Infantry: return "infantry";
        case Occupation::Tank: return "tank";
        case Occupation::Artillery: return "artillery";
        default: return {};
    }
}

}  // namespace

MainStats starBonus(Occupation occupation, int star) {
    const Row& row = DataManager::requireItem("SoldierStar", "starLevel", star);
    const std::string_view prefix = starColumnPrefix(occupation);
    // An occupation without star columns gets no bonus, but its star must still have a row, as
    // that is looked up first.
    if (prefix.empty()) return {};
    // Joins prefix and stat into a column name, such as "infantryHp".
    const auto bonus = [&](std::string_view stat) { return row.number(fmt::format("{}{}", prefix, stat)); };
    return {bonus("Hp"), bonus("Attack"), bonus("Defense"), bonus("Speed")};
}

MainStats baseStats(int tempID, int level, int star) {
    const Row& troop = DataManager::requireItem("SoldierTemp", "tempID", tempID);
    const Row& row = DataManager::requireItem("SoldierLevelProperty", "soldierTempID", tempID, "level", level);
    const MainStats bonus = starBonus(Occupation{troop.integer("occupation")}, star);
    // Rounds up once, after adding: 100.4 + 20.3 = 120.7 becomes 121, while rounding each part
    // would give 122.
    return {std::ceil(row.number("hpMax") + bonus.hpMax), std::ceil(row.number("physicAttack") + bonus.physicAttack),
            std::ceil(row.number("physicDefense") + bonus.physicDefense),
            std::ceil(row.number("attackSpeed") + bonus.attackSpeed)};
}

MainStats cardStats(const SoldierSnap& card) {
    return baseStats(card.tempID, card.level, card.star) +
           EquipPropertyParser::getParser(card.soldierEquipslotList).mainStats();
}

SoldierProperty withBonus(const MainStats& white, const MainStats& fractions) {
    const auto green = [&](double MainStats::*stat) {
        // Rounds down to whole points: 155 at a fraction of 0.1 is 15.5 and gives 15.
        return std::floor(white.*stat * fractions.*stat + kRoundingSlack);
    };
    return {white,
            {green(&MainStats::hpMax), green(&MainStats::physicAttack), green(&MainStats::physicDefense),
             green(&MainStats::attackSpeed)}};
}

int fightValueOf(const MainStats& stats) {
    const MainStats& weights = kFightValueWeights;
    // For 1000 `hpMax`, 200 attack, 100 defence and 50 speed this is 2000 + 2000 + 800 + 250 =
    // 5050 tenths, a value of 505. Dividing only the sum keeps the tenths of single stats from
    // being lost.
    const double tenths = stats.hpMax * weights.hpMax + stats.physicAttack * weights.physicAttack +
                          stats.physicDefense * weights.physicDefense + stats.attackSpeed * weights.attackSpeed;
    return static_cast<int>(tenths / 10);
}

}  // namespace salient
