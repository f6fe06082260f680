/*
 * Adds up the attributes that a commander's worn pieces give, and works out how far a piece grows
 * when it devours others. Both rest on the level table, keyed by piece template and level. The
 * bonus starts from the pieces' plain stats and lays the table's unlocks on top. Growth first sums
 * what the fodder is worth, then spends it level by level. The pieces passed in are left
 * unchanged.
 */
#include "common/Stats/CommanderEquipment.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Stats/Parsers.h"

namespace salient::CommanderEquipment {
namespace {

constexpr std::string_view kLevels = "zhiHuiGuanEquipLevelTemp";

void addAttribute(PropertyAddition& total, const Row& row, std::string_view code, std::string_view amount) {
    // A code for which the addition has no field gives null, and the amount is dropped.
    if (double* field = total.field(Constant::CardProperty{row.integer(code)})) *field += row.number(amount);
}

}  // namespace

const Row* levelRow(int equipTempID, int level) {
    return DataManager::getDataItemByTwoKey(kLevels, "tempID", equipTempID, "equipLevel", level);
}

MainStats bonusOf(std::span<const BagGoodsSnap> worn, int leaderTempID) {
    PropertyAddition total = EquipPropertyParser::getParser(worn);
    for (const BagGoodsSnap& place : worn) {
        if (!place.snap) continue;
        for (const Row* row : DataManager::getDataInsertTable(kLevels, "tempID", place.snap->goodsTempID)) {
            const int level = row->integer("equipLevel");
            // Unlocks pile up: a piece at level 3 gets those of rows 1, 2 and 3. The favourite
            // commander's attribute below comes from the row of the exact level alone.
            if (level <= place.snap->level) addAttribute(total, *row, "unlockAttribute", "unlockNumber");
            if (level == place.snap->level && row->integer("activationConditions") == leaderTempID) {
                addAttribute(total, *row, "activationAttributes", "activationNumber");
            }
        }
    }
    return total.mainStats();
}

bool isAlike(int equipTempID, int otherTempID) {
    const Row* piece = DataManager::getEquipByTemp(equipTempID);
    const Row* other = DataManager::getEquipByTemp(otherTempID);
    return piece && other && piece->integer("occupationLimit") == other->integer("occupationLimit") &&
           piece->integer("bodypart") == other->integer("bodypart");
}

Growth devour(const GoodsSnap& piece, std::span<const GoodsSnap> fodder) {
    Growth growth{.level = piece.level, .exp = piece.equipExp};
    for (const GoodsSnap& food : fodder) {
        const Row* row = levelRow(food.goodsTempID, food.level);
        if (!row) continue;
        growth.gained += row->integer("valueExp");
        growth.price += row->integer("swallowGold");
    }
    growth.exp += growth.gained;
    // Reads `growth.level` by reference, so each call asks for the price of the level reached so
    // far.
    const auto needed = [&] {
        return DataManager::requireItem(kLevels, "tempID", piece.goodsTempID, "equipLevel", growth.level)
            .integer("equipLevelExp");
    };
    // With 170 experience at level 1 and prices of 100 and 150, one step leaves level 2 with 70.
    for (; growth.level < kMaxLevel && growth.exp >= needed(); ++growth.level) growth.exp -= needed();
    // At the top level the surplus is cut to that level's own `equipLevelExp`, so its row must
    // exist too.
    if (growth.level >= kMaxLevel) growth.exp = std::min(growth.exp, needed());
    return growth;
}

}  // namespace salient::CommanderEquipment
