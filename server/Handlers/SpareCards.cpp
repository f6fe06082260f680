// What becomes of troop cards that are no longer wanted: they are sold, or pass their experience on.

#include <algorithm>

#include "common/Data/DataManager.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Post.h"

namespace salient::server {
namespace {

/// Takes away a card that is not in the line-up, and returns what it was.
SoldierSnap giveUpCard(Player& player, Id soldierID) {
    SoldierSnap card = found(player.findSoldier(soldierID), "部队不存在");
    refuseUnless(!findBy(player.formation, &FormationGridSnap::soldierID, soldierID), "该部队已上阵，请先下阵");
    removeSoldier(player, soldierID);
    return card;
}

void sellCards(Player& player, const SaleSoldierRequest& request) {
    refuseUnless(!request.soldierIDs.empty(), "请选定卡牌");
    int earned = 0;
    // A card that is named twice is gone by then.
    for (const Id id : request.soldierIDs) earned += troopRow(giveUpCard(player, id).tempID).integer("saleValue");
    grant(player, coins(earned));
}

void mailAboutEquipment(Player& player, const SoldierSnap& source) {
    if (source.soldierEquipslotList.empty()) return;
    sendMail(player, {.sender = "后勤处",
                      .title = "装备已归还",
                      .content = troopRow(source.tempID).text("name") + "已经合编，它的装备全部退回了仓库，请查收。"});
}

void mergeCards(Player& player, const ExpInherRequest& request) {
    const Id targetID = given(request.soldierID);
    refuseUnless(request.soldierIDs.size() == 1 && request.soldierIDs.front() != targetID, "请选择一张卡牌");
    const SoldierSnap before = found(player.findSoldier(targetID), "部队不存在");
    refuseUnless(before.exp == 0, "1级没有获得过经验的部队才能合编获得经验");
    const Row& way = found(DataManager::getDataItem("kapaichuancheng", "inherType", given(request.inherType)));
    take(player, coins(way.integer("consume")));
    if (const int item = way.integer("tempID")) take(player, goods(item, 1));

    const SoldierSnap source = giveUpCard(player, request.soldierIDs.front());
    const int gathered = expGained({.tempID = source.tempID, .level = 1}, source);
    SoldierSnap& target = *player.findSoldier(targetID);
    gainExp(player, target, static_cast<int>(std::int64_t{gathered} * way.integer("scale") / 100));
    refuseUnless(expGained(before, target) > 0, "合编后部队无法获得经验");
    mailAboutEquipment(player, source);
}

const Registration spareCardHandlers{sellCards, mergeCards};

}  // namespace
}  // namespace salient::server
