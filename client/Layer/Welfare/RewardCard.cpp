/*
 * Turns an award into the data of a GoodsCard1, with the award's type choosing the card table.
 */
#include "client/Layer/Welfare/RewardCard.h"

#include "common/Data/DataManager.h"

namespace salient {

GoodsCard1Fill rewardCard(const Award& reward) {
    using Constant::TYPETAB;
    GoodsCard1Fill fill{.cardID = reward.id, .num = fmt::format("x{}", reward.num)};
    switch (reward.type) {
        case TYPETAB::SOLDIER:
        case TYPETAB::SUIPIAN:
            fill.tableName = CardTable::kTroop;
            // Fragments share the troop's row, so the award's id must be a tempID of SoldierTemp
            // for both types.
            fill.pingJie = DataManager::requireItem("SoldierTemp", "tempID", reward.id).integer("starLevel");
            break;
        case TYPETAB::ZHIHUIGUAN: fill.tableName = CardTable::kCommander; break;
        default: fill.isResetTableName = true;
    }
    fill.isSplit = reward.type == TYPETAB::SUIPIAN || reward.type == TYPETAB::ZHIHUIGUAN;
    return fill;
}

}  // namespace salient
