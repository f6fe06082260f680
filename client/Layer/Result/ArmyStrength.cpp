/*
 * Measures the player's army against the advice for a stage and gives six percentages. `ofPlayer`
 * sums up the line-up and the current commander from `PlayerInfo`, `forStage` reads the advice
 * from a table, and `getDataPoint` compares the two.
 */
#include "client/Layer/Result/ArmyStrength.h"

#include <algorithm>

#include "client/Global/Commanders.h"
#include "client/Global/PlayerInfo.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

constexpr int kFull = 100;

int percentOf(int held, int wanted) {
    // Rounds down and stops at 100: 3 of 8 gives 37, and 10 of 8 gives 100. Where nothing is
    // wanted the mark is full, which also avoids a division by zero.
    return wanted > 0 ? std::min(kFull, held * kFull / wanted) : kFull;
}

}  // namespace

ArmyFigures ArmyFigures::ofPlayer() {
    ArmyFigures army{.troops = static_cast<int>(PlayerInfo::state.formationGridSnapList.size())};
    for (const FormationGridSnap& slot : PlayerInfo::state.formationGridSnapList) {
        const SoldierSnap* card = PlayerInfo::findCard(slot.soldierID);
        // A slot without a matching card adds no levels, stars or items.
        if (!card) continue;
        army.levels += card->level;
        army.stars += card->star;
        for (const BagGoodsSnap& worn : card->soldierEquipslotList) {
            // Empty equipment slots are in the list too, but have no `snap`.
            if (!worn.snap) continue;
            ++army.items;
            army.itemLevels += worn.snap->level;
        }
    }
    // Without a current commander, his figures keep their initial values.
    if (const CommanderEntry* commander = PlayerInfo::state.currentLeader) {
        army.commanderRank = commander->jieDuan;
        for (const BagGoodsSnap& worn : commander->equipSnapList) {
            const Row* item = worn.snap ? DataManager::getEquipByTemp(worn.snap->goodsTempID) : nullptr;
            if (item) army.commanderItemQualities += item->integer("goodsQuality");
        }
    }
    return army;
}

ArmyAdvice ArmyAdvice::forStage(int stageID) {
    const Row* row = DataManager::getDataItem("ShiBaiJieSuanTemp", "tempID", stageID);
    if (!row) return {};
    // Filled by position, so the order of the columns must match that of the fields in
    // `ArmyAdvice`.
    return {row->integer("troopsNumber"), row->integer("playerLevel"),  row->integer("troopsStar"),
            row->integer("equipNumber"),  row->integer("militaryRank"), row->integer("zhiHuiGuanEquip")};
}

std::array<int, 6> getDataPoint(const ArmyFigures& army, const ArmyAdvice& advice) {
    // The advice is for one troop, so it is multiplied by the number of troops to compare with the
    // army's sums.
    const int levels = advice.playerLevel * advice.troopsNumber;
    const int stars = advice.troopsStar * advice.troopsNumber;
    return {percentOf(army.troops, advice.troopsNumber),
            percentOf(army.levels * army.stars, levels * stars),
            percentOf(army.items, advice.equipNumber),
            percentOf(army.itemLevels, advice.equipNumber * advice.playerLevel),
            percentOf(army.commanderRank, advice.militaryRank),
            percentOf(army.commanderItemQualities, Constant::kCommanderEquipSlots * advice.zhiHuiGuanEquip)};
}

}  // namespace salient
