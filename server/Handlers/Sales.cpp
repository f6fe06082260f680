// Selling what the bag holds, and what cards and commanders wear.

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"
#include "server/Game/Awards.h"
#include "server/Game/Items.h"
#include "server/Game/Stages.h"

namespace salient::server {
namespace {

void sell(Player& player, const SaleGoodsRequest& request) {
    const int tempID = given(request.goodsTempID);
    const int count = given(request.saleCount);
    const int price = found(DataManager::getGoodsData(tempID)).integer("saleValue");
    refuseUnless(price > 0, "该物品无法出售");
    // The older dialog sells only from the bag, and leaves the place out.
    const Location location = request.locationType.value_or(Location::None);
    takeItemAt(player,
               {location == Location::None ? Location::Bag : location, given(request.slotNum),
                request.soldierID.value_or(Id{}), request.leaderID.value_or(Id{})},
               tempID, count);
    grant(player, coins(price * count));
}

QuickSaleRequest::Reply sellTrophies(Player& player, const QuickSaleRequest&) {
    int earned = 0;
    for (const Row* row : DataManager::getTempData("quickSell")) {
        const int tempID = row->integer("quickSellGoods");
        const int count = countItems(player, tempID);
        takeItems(player, tempID, count);
        earned += count * DataManager::getGoodsData(tempID)->integer("saleValue");
    }
    refuseUnless(earned > 0, "没有可以出售的战利品");
    grant(player, coins(earned));
    return {.result = 1};
}

/// Each win brings the trophy whose value comes nearest to a fifth of its coins.
void giveTrophy(Player& player, const StageWon& won) {
    const int worth = won.stage.integer("addMoney") / 5;
    const auto distance = [worth](const Row* row) {
        return std::abs(DataManager::getGoodsData(row->text("quickSellGoods"))->integer("saleValue") - worth);
    };
    const Rows& trophies = DataManager::getTempData("quickSell");
    const int tempID = (*std::ranges::min_element(trophies, {}, distance))->integer("quickSellGoods");
    grant(player, goods(tempID, 1));
    won.report.fixBonusTypes.push_back(static_cast<int>(Constant::TYPETAB::GOODS));
    won.report.fixBonusIDs.push_back(tempID);
    won.report.fixBonusCounts.push_back(1);
}

/// Nothing depends on it.
void openBag(Player&, const OpenBagRequest&) {}

const Registration salesHandlers{sell, sellTrophies, giveTrophy, openBag};

}  // namespace
}  // namespace salient::server
