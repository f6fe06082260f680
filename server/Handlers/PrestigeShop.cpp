/*
 * Sells goods of one shop in the Store table for renown, one piece per request. All checks come
 * before the renown is deducted, and the deed is announced after the goods are granted.
 */
#include "common/Data/DataManager.h"
#include "common/Protocol/Mall.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"

namespace salient::server {
namespace {

constexpr int kPrestigeShop = 7;

void buyWithRenown(Player& player, const ShopBuyItemRequest& request) {
    // Matching both keys keeps another shop's shopId from being bought with renown.
    const Row& row =
        found(DataManager::getDataItemByTwoKey("Store", "shopType", kPrestigeShop, "shopId", given(request.shopID)));
    requireOpen(player, OpenControl::func::sports);
    refuseUnless(given(request.number) == 1);
    const int price = row.integer("primePrice");
    refuseUnless(player.record.renown >= price, "声望不足");
    player.record.renown -= price;
    grant(player, goods(row.integer("tempID"), 1));
    player.announce(DeedDone{Deed::BuyWithRenown});
}

const Registration prestigeShopHandlers{buyWithRenown};

}  // namespace
}  // namespace salient::server
