/*
 * Answers the VIP requests and sells coins for gold. A purchase takes two steps: buyFunction
 * announces what is wanted, and the handler that knows the function does the work and sets
 * `served`, which refers to a local of buyFunction. If no handler sets it, the request is refused.
 * Other functions can therefore be added as handlers elsewhere, without a change to buyFunction.
 */
#include "common/Protocol/Vip.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Rules/Terms.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/Purchases.h"

namespace salient::server {
namespace {

/// The luck of one purchase of coins: the first row that the roll, from 1 to 100, does not exceed.
struct Luck {
    int roll;
    int factor;
};
// Rows must rise, and the last must reach 100, or the search in buyCoins would find nothing to
// dereference. Roll 1 gives ten times the coins, 2 to 4 five times, 5 to 19 double, and 20 to 100
// the plain amount.
constexpr Luck kLuck[] = {{1, 10}, {4, 5}, {19, 2}, {100, 1}};

VipFunTimesRequest::Reply countPurchases(Player& player, const VipFunTimesRequest&) {
    const Purchases& today = player.state<Purchases>();
    return {.buyMoney = today.coins, .jingji = today.arenaAttempts, .buyPower = today.stamina};
}

VipInforRequest::Reply describeVip(Player& player, const VipInforRequest&) {
    return {.vipLevel = player.record.vipLevel, .payTotal = player.record.sumCharge};
}

VipFunRequest::Reply buyFunction(Player& player, const VipFunRequest& request) {
    bool served = false;
    player.announce(VipFunctionWanted{given(request.funID), given(request.number), served});
    refuseUnless(served);
    return {.result = 1};
}

void buyCoins(Player& player, const VipFunctionWanted& wanted) {
    if (wanted.function != VipFunction::BuyMoney) return;
    // Zero and negative numbers are refused here, before they reach the sum below. Buying more
    // than one at once takes a VIP level above 0.
    refuseUnless(wanted.number == 1 ||
                 (wanted.number > 1 && wanted.number <= Terms::kCoinPurchasesAtOnce && player.record.vipLevel > 0));
    int& count = player.state<Purchases>().coins;
    // The whole batch must fit: with 8 bought and an allowance of 10, asking for 2 passes and
    // asking for 3 is refused before anything is paid.
    refuseUnless(count + wanted.number <= vipAllowance(player, "buyMoney"), "今日购买次数已用完");

    const int amount = DataManager::requireItem("PlayerUpgradeTemp", "level", player.record.level).integer("goldCount");
    VipUpdateNotify results;
    for (int i = 0; i < wanted.number; ++i) {
        const int before = player.record.gold;
        // Each purchase is paid for and rolled by itself. The price shown to the player is the
        // fall in gold since `before`, so it follows whatever was really taken.
        payForNext(player, count, "buyMoney");
        const int roll = player.random().between(1, 100);
        const int factor = std::ranges::find_if(kLuck, [&](const Luck& luck) { return roll <= luck.roll; })->factor;
        grant(player, coins(amount * factor));
        results.snaps.push_back({.gold = before - player.record.gold, .money = amount * factor, .bei = factor});
    }
    // One push carries the results of the whole batch, in the order of the rolls.
    player.push(results);
    player.announce(DeedDone{Deed::BuyCoins, wanted.number});
    wanted.served = true;
}

const Registration vipHandlers{buyFunction, buyCoins, countPurchases, describeVip};

}  // namespace
}  // namespace salient::server
