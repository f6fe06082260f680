// Using an item of the bag. What it does is up to the feature that hears of `GoodsUsed`.

#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "server/Game/Awards.h"
#include "server/Game/GoodsUsed.h"
#include "server/Game/Items.h"

namespace salient::server {
namespace {

UseGoodsRequest::Reply useGoods(Player& player, const UseGoodsRequest& request) {
    const int tempID = given(request.goodsTempID);
    const int count = given(request.number);
    const Row& item = found(DataManager::getDataItem("SpecialTemp", "tempID", tempID));
    refuseUnless(count > 0);
    if (given(request.slotNum) == UseGoodsRequest::kAnySlot) {
        take(player, goods(tempID, count));
    } else {
        refuseUnless(takeFromSlot(player, *request.slotNum, count).goodsTempID == tempID);
    }

    const std::vector<std::string> ability =
        Tool::stringSplit(Tool::StringReomve(Tool::StringReomve(item.text("abilities"), '('), ')'), ',');
    const GoodsEffect effect{Tool::toInt(ability.front())};
    UseGoodsRequest::Reply reply;
    // Auto-battle is the client's doing, so its ticket is simply spent.
    bool served = tempID == Constant::kAutoFightTicketID;
    player.announce(GoodsUsed{item, effect, Tool::toInt(ability.back()) * count, request, reply, served});
    refuseUnless(served, "该物品无法使用");
    return reply;
}

const Registration useGoodsHandlers{useGoods};

}  // namespace
}  // namespace salient::server
