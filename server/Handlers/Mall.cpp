// The arms dealer and the black market.

#include "common/Protocol/Mall.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Rules/Terms.h"
#include "server/Game/Awards.h"
#include "server/Game/DailyHours.h"
#include "server/Game/Deeds.h"
#include "server/Game/Events.h"
#include "server/Game/Purchases.h"
#include "server/Game/Stalls.h"

namespace salient::server {
namespace {

struct BlackMarket {
    static constexpr std::string_view kKey = "blackMarket";
    bool isUnlocked = false;
    FIELDS(isUnlocked)
};

struct Shop {
    int type;
    // A pointer to member picks the shop's stall out of whichever player's `Stalls` it is applied
    // to, so one constant table serves all players.
    Stall Stalls::*stall;
    OpenControl::func function;
    std::span<const int> renewalHours;  ///< Rising.
    // The most goods on offer at once; fewer are shown when too few rows fit.
    int shelves;
    std::string_view refreshPrice;
};
const Shop kShops[] = {
    {1, &Stalls::dealer, OpenControl::func::shop1, Terms::kDealerHours, 6, "shopResetCost"},
    {2, &Stalls::market, OpenControl::func::shop2, Terms::kBlackMarketHours, 8, "blackMarketResetCost"},
};

/// Refuses if there is no such shop or the player may not enter it.
const Shop& enterShop(Player& player, int type) {
    const auto shop = std::ranges::find(kShops, type, &Shop::type);
    refuseUnless(shop != std::end(kShops));
    requireOpen(player, shop->function);
    // The market has this second condition on top of its function being open. For the dealer the
    // first half is already true.
    refuseUnless(shop->stall != &Stalls::market || player.state<BlackMarket>().isUnlocked, "黑市尚未解锁");
    return *shop;
}

// Draws a new set of goods for the player's present level. What was sold out is forgotten, so a
// good that is drawn again can be bought again.
void stock(Player& player, const Shop& shop, Stall& stall) {
    Rows rows = DataManager::getDataInsertTable("MallTemp", "shop", shop.type);
    const int level = player.record.level;
    // Both ends count: a row with level 10 and lastLevel 20 is offered at 10 and at 20, but not at
    // 21.
    std::erase_if(rows,
                  [&](const Row* row) { return level < row->integer("level") || level > row->integer("lastLevel"); });
    // The shuffle has to come before the sort. The sort is stable and only splits the rows into
    // two groups, so each group keeps its random order.
    player.random().shuffle(rows);
    // The goods that the shop always has come first, and then whatever is no further one of them.
    std::ranges::stable_sort(rows, {}, [](const Row* row) { return row->integer("part") == 0; });
    stall.goods.clear();
    stall.soldOut.clear();
    std::vector<int> parts;
    for (const Row* row : rows) {
        const int part = row->integer("part");
        // A part above 0 gets one shelf, while rows of part 0 do not exclude each other. With 6
        // shelves and the parts 1, 1, 2, 0, 0 the second 1 is passed over and four goods are put
        // up.
        if (std::ssize(stall.goods) == shop.shelves || (part > 0 && std::ranges::count(parts, part) > 0)) continue;
        parts.push_back(part);
        stall.goods.push_back(row->integer("maillID"));
    }
}

/// The player's stall, with new goods if an hour of renewal has passed. Offers that the content no longer has are gone.
Stall& stallOf(Player& player, const Shop& shop) {
    Stall& stall = player.state<Stalls>().*shop.stall;
    if (stall.renewals.begin(lastTimeAt(shop.renewalHours))) stock(player, shop, stall);
    // Done on each call and not just after a new draw, because saved ids can outlive their rows.
    std::erase_if(stall.goods, [](int id) { return !DataManager::getDataItem("MallTemp", "maillID", id); });
    return stall;
}

MallListReply describe(const Stall& stall) {
    // `nextCost` carries the number of refreshes made today, not a price.
    return {.mallIDs = stall.goods, .mallIDStr = stall.soldOut, .nextCost = stall.refreshesToday};
}

MallListReply listGoods(Player& player, const MallListRequest& request) {
    const Shop& shop = enterShop(player, given(request.type));
    // Set once the player has been let in; `renewVisited` goes by it.
    player.state<Stalls>().visited = shop.type;
    return describe(stallOf(player, shop));
}

void leaveShop(Player& player, const LeftMallRequest&) {
    player.state<Stalls>().visited = 0;
}

MallListReply refreshGoods(Player& player, const ResetMallRequest& request) {
    const Shop& shop = enterShop(player, given(request.type));
    Stall& stall = stallOf(player, shop);
    // Payment comes before the draw, so a refusal here leaves the old goods standing.
    payForNext(player, stall.refreshesToday, shop.refreshPrice);
    stock(player, shop, stall);
    return describe(stall);
}

void buyGoods(Player& player, const MallBuyItemRequest& request) {
    const Row& row = found(DataManager::getDataItem("MallTemp", "maillID", given(request.mallID)));
    const int id = row.integer("maillID");
    // The shop is taken from the row, since the request names only the good. Going through
    // `stallOf` applies a renewal that is due, so a good that went with it is refused below.
    Stall& stall = stallOf(player, enterShop(player, row.integer("shop")));
    refuseUnless(std::ranges::count(stall.goods, id) > 0, "商品已经下架");
    refuseUnless(std::ranges::count(stall.soldOut, id) == 0, "商品已经售罄");
    const Award award = Tool::splitGoods1(row.text("goods"));
    // Goods are sold only as a whole lot: if the row holds 5, a request for 5 passes and one for 1
    // is refused. The price below is for the lot.
    refuseUnless(given(request.number) == award.num);

    take(player, {Constant::TYPETAB{row.integer("sellType")}, 0, row.integer("price")});
    grant(player, award);
    // Bars a second purchase until the stall is stocked anew.
    stall.soldOut.push_back(id);
    player.announce(DeedDone{Deed::BuyGoods});
}

/// A player who stands in a shop sees its new goods at once.
void renewVisited(Player& player, const TimePassed&) {
    const int visited = player.state<Stalls>().visited;
    const auto shop = std::ranges::find(kShops, visited, &Shop::type);
    // Nobody's shop has type 0, so a player who has left ends here.
    if (shop == std::end(kShops)) return;
    // Must be a copy taken before `stallOf`, which may change the list. A reference would always
    // compare equal, and the client would never be told.
    const std::vector<std::int64_t> renewals = (player.state<Stalls>().*shop->stall).renewals.past;
    const Stall& stall = stallOf(player, *shop);
    if (stall.renewals.past == renewals) return;
    player.push(MallRefreshNotify{.type = visited, .mallIDs = stall.goods, .mallIDStr = stall.soldOut});
}

void forgetRefreshes(Player& player, const DayBegan&) {
    // Only the counts are reset; the goods stay until their own renewal hour.
    for (const Shop& shop : kShops) (player.state<Stalls>().*shop.stall).refreshesToday = 0;
}

UnLockBlackRequest::Reply unlockBlackMarket(Player& player, const UnLockBlackRequest&) {
    bool& isUnlocked = player.state<BlackMarket>().isUnlocked;
    refuseUnless(!isUnlocked, "黑市已经解锁");
    requireOpen(player, OpenControl::func::shop2);
    refuseUnless(player.record.vipLevel >= Terms::kBlackMarketVip,
                 fmt::format("黑市VIP{}级开放解锁权!", Terms::kBlackMarketVip));
    // The payment follows all the checks and precedes the unlocking. `at(0)` throws if the table
    // is empty.
    take(player, diamonds(DataManager::getTempData("FirstRecharge").at(0)->integer("unlockShop")));
    isUnlocked = true;
    return {.isSuccess = 1};
}

void greetPlayer(Player& player, const Entering& event) {
    // A player who dropped out while in a shop would otherwise still count as standing in it.
    player.state<Stalls>().visited = 0;
    event.snapshot.unLock = player.state<BlackMarket>().isUnlocked;
}

const Registration mallHandlers{listGoods,    leaveShop,       refreshGoods,      buyGoods,
                                renewVisited, forgetRefreshes, unlockBlackMarket, greetPlayer};

}  // namespace
}  // namespace salient::server
