// The growth of troop cards: stars, advance stages, and recruitment from fragments.

#include "common/Data/AdvancePrice.h"
#include "common/Data/Codes.h"
#include "common/Data/DataManager.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/Player.h"

namespace salient::server {
namespace {

// Gives the stored card itself, so that `raiseStar` and `advanceCard` change it in place.
SoldierSnap& cardOf(Player& player, const std::optional<Id>& soldierID) {
    return found(player.findSoldier(given(soldierID)), "部队不存在");
}

/// Charges the coins of a price row or, when it asks for none, its diamonds.
void pay(Player& player, const Row& price) {
    const int money = price.integer("money");
    // The two are never charged together: 500 coins and 20 diamonds in a row cost 500 coins, while
    // 0 and 20 cost 20 diamonds.
    take(player, money > 0 ? coins(money) : diamonds(price.integer("gold")));
}

UpStarRequest::Reply raiseStar(Player& player, const UpStarRequest& request) {
    SoldierSnap& card = cardOf(player, request.soldierID);
    refuseUnless(card.star < Constant::kMaxStar, "军衔已达最高");
    // The row is that of the present star, not the one to be reached: going from 2 to 3 is priced
    // by `starLevel` 2.
    const Row& price = DataManager::requireItem("SoldierStar", "starLevel", card.star);
    take(player, troopFragments(card.tempID, price.integer("chipNumber")));
    pay(player, price);
    ++card.star;
    player.announce(DeedDone{Deed::RaiseTroopStar});
    return {.isSuc = 1};
}

RunJinJieRequest::Reply advanceCard(Player& player, const RunJinJieRequest& request) {
    SoldierSnap& card = cardOf(player, request.soldierID);
    const std::string& occupation = troopRow(card.tempID).text("occupation");
    // Null when the occupation has no such stage, which for the next one means that the card is at
    // its last.
    const auto stage = [&](int jieDuan) {
        return DataManager::getDataItemByTwoKey("SoldierJinJieTemp", "occupation", occupation, "jieDuan", jieDuan);
    };
    const Row& next = found(stage(card.jieDuan + 1), "部队已达最高阶段");
    // The level needed comes from the present stage, the materials and price from the next. With a
    // `maxLevel` of 20 at stage 1, a card of level 19 is refused, and one of level 20 pays what
    // the row of stage 2 asks.
    refuseUnless(card.level >= stage(card.jieDuan)->integer("maxLevel"), "部队等级不足");
    for (const Material& material : Tool::advanceMaterials(next)) {
        take(player, goods(material.id, material.num));
    }
    pay(player, next);
    ++card.jieDuan;
    player.announce(DeedDone{Deed::AdvanceTroop});
    return {.isSuccess = 1};
}

void recruit(Player& player, const ProSoldierRequest& request) {
    const int tempID = given(request.soldierTempID);
    const Row& troop = found(DataManager::getRoleProperty(tempID), "部队不存在");
    // One card of a kind is enough to refuse, whatever its level or stars.
    refuseUnless(!findBy(player.soldiers, &SoldierSnap::tempID, tempID), "已拥有该部队");
    // The number of fragments belongs to the troop's own row, unlike that for stars, which follows
    // from the star level.
    take(player, troopFragments(tempID, troop.integer("splitCount")));
    addSoldier(player, tempID);
}

const Registration troopHandlers{raiseStar, advanceCard, recruit};

}  // namespace
}  // namespace salient::server
