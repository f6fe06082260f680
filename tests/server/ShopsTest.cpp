/*
 * Buys from the shops, trades gold for coins and settles recharges, checking prices, limits and
 * renewals against the account. Expected prices and amounts for shop goods come from MallTemp, so
 * the shop tests follow the table, while coin and recharge sums are written out. A recharge takes
 * two steps: the client's request opens an order, and settlePayment on the world grants it with
 * the order's ID and secret. Renewals and expiry depend on the virtual clock, which the tests
 * advance to just before and just after the moment of change.
 */
#include <set>

#include "common/Data/DataManager.h"
#include "common/Protocol/Mall.h"
#include "common/Protocol/Sign.h"
#include "common/Protocol/Vip.h"
#include "server/Game/Awards.h"
#include "server/Game/Purchases.h"
#include "server/Game/Recharges.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kDealer = 1;
constexpr int kMarket = 2;

const Row& mallRow(int id) {
    return DataManager::requireItem("MallTemp", "maillID", id);
}

// The number must be the amount the goods entry contains. The server checks it, as the request for
// one more than this shows.
MallBuyItemRequest purchaseOf(int id) {
    return {.mallID = id, .number = Tool::splitGoods1(mallRow(id).text("goods")).num};
}

TEST(Shops, SellWhatIsOnTheirListOnce) {
    TestPlayer client("veteran");
    const std::vector<int> goods = client.ask(MallListRequest{.type = kDealer}).mallIDs;
    EXPECT_EQ(std::set(goods.begin(), goods.end()).size(), 6U);
    // Each of the parts 1 to 3 is present exactly once among the six goods.
    for (int part = 1; part <= 3; ++part) {
        EXPECT_EQ(std::ranges::count(goods, part, [](int id) { return mallRow(id).integer("part"); }), 1);
    }

    const int id = goods.front();
    MallBuyItemRequest tooMany = purchaseOf(id);
    ++*tooMany.number;
    EXPECT_TRUE(client.ask(tooMany).refused);
    const int money = client.account().record.money;
    EXPECT_FALSE(client.ask(purchaseOf(id)).refused);
    EXPECT_EQ(client.account().record.money, money - mallRow(id).integer("price"));
    EXPECT_TRUE(client.ask(purchaseOf(id)).refused) << "sold out";
    EXPECT_EQ(client.ask(MallListRequest{.type = kDealer}).mallIDStr, std::vector{id});
    // Tries each row of the table that is not on the dealer's list, goods of other shops included,
    // so an ID alone must not be enough to buy something.
    for (const Row* row : DataManager::getTempData("MallTemp")) {
        const int other = row->integer("maillID");
        EXPECT_TRUE(std::ranges::count(goods, other) > 0 || client.ask(purchaseOf(other)).refused) << other;
    }

    EXPECT_TRUE(client.ask(MallListRequest{.type = kMarket}).refused) << "not bought yet";
    client.ask(UnLockBlackRequest{});
    EXPECT_EQ(client.ask(MallListRequest{.type = kMarket}).mallIDs.size(), 8U);
}

TEST(Shops, AreRenewedAtTheirHoursAndTellWhoeverIsInside) {
    TestPlayer client("veteran");
    client.ask(UnLockBlackRequest{});
    const auto list = [&](int shop) { return client.ask(MallListRequest{.type = shop}).mallIDs; };
    // The empty edit changes nothing but gives the server occasion to send what is due. The result
    // is the number of renewals announced by it.
    const auto news = [&] {
        client.edit([](Player&) {});
        return client.pushes<MallRefreshNotify>().size();
    };
    const std::vector<int> market = list(kMarket);
    const std::vector<int> noon = list(kDealer);
    client.ask(purchaseOf(noon.front()));
    // One second short of six hours nothing may change; the next second renews the dealer,
    // announces it once and clears the list of goods sold.
    base::Clock::advance(6 * TestPlayer::kHourMs - 1000);
    EXPECT_EQ(news(), 0U);
    EXPECT_EQ(list(kDealer), noon);
    base::Clock::advance(1000);
    EXPECT_EQ(news(), 1U);
    EXPECT_NE(list(kDealer), noon);
    EXPECT_TRUE(client.ask(MallListRequest{.type = kDealer}).mallIDStr.empty());
    EXPECT_EQ(list(kMarket), market) << "renewed at 21 o'clock only";

    // Asking for a list puts the player into the shop, so leaving has to come after the last one.
    // The market is then renewed without a push.
    client.ask(LeftMallRequest{});
    base::Clock::advance(4 * TestPlayer::kHourMs);
    EXPECT_EQ(news(), 0U) << "nobody is there";
    EXPECT_NE(list(kMarket), market);
}

TEST(Shops, ARefreshCostsMoreAndMoreThroughTheDay) {
    TestPlayer client("veteran");
    // Measures the price as the gold that is gone afterwards, since the reply is used only for the
    // new list.
    const auto refresh = [&] {
        const int gold = client.account().record.gold;
        EXPECT_FALSE(client.ask(ResetMallRequest{.type = kDealer}).mallIDs.empty());
        return gold - client.account().record.gold;
    };
    EXPECT_EQ(refresh(), 20);
    EXPECT_EQ(refresh(), 20);
    EXPECT_EQ(refresh(), 40);
    // After three refreshes nextCost stands at 3, although the last one cost 40 gold.
    EXPECT_EQ(client.ask(MallListRequest{.type = kDealer}).nextCost, 3);
    base::Clock::advance(TestPlayer::kDayMs);
    EXPECT_EQ(refresh(), 20);
}

TEST(Coins, FiveAtOnceAreAllOrNothingWithinTheAllowance) {
    TestPlayer client;
    const auto buy = [&](int number) {
        return client.ask(VipFunRequest{.funID = VipFunction::BuyMoney, .number = number}).result == 1;
    };
    EXPECT_FALSE(buy(5)) << "for VIP players";
    // Five purchases cost 10 + 10 + 20 + 20 + 30 = 90, so 89 is one too little. None of the five
    // may be carried out, although four would be affordable.
    client.edit([](Player& player) { player.record.vipLevel = 1, player.record.gold = 89; });
    EXPECT_FALSE(buy(5));
    EXPECT_EQ(client.account().record.gold, 89);

    client.edit([](Player& player) { player.record.gold = 1000; });
    const int money = client.account().record.money;
    EXPECT_TRUE(buy(5));
    // Each of the five has its own result, and the coins received must equal their sum.
    const std::vector<FingerSnap> results = client.pushes<VipUpdateNotify>().at(0).snaps;
    ASSERT_EQ(results.size(), 5U);
    int won = 0;
    for (const FingerSnap& result : results) won += result.money;
    EXPECT_EQ(client.account().record.money, money + won);
    EXPECT_EQ(client.account().record.gold, 1000 - 10 - 10 - 20 - 20 - 30);
    // Nine uses are allowed and five are spent, so another five are refused as a whole while four
    // single ones still pass. The tenth use is refused.
    EXPECT_FALSE(buy(5)) << "four of the nine are left";
    for (int use = 0; use < 4; ++use) EXPECT_TRUE(buy(1));
    EXPECT_FALSE(buy(1));
    EXPECT_EQ(client.ask(VipFunTimesRequest{}).buyMoney, 9);
}

TEST(Recharge, IsGrantedOnceToWhoKnowsTheSecret) {
    EXPECT_TRUE(TestPlayer().ask(ChargeTempRequest{.value = 2}).refused) << "nothing is for sale by default";

    TestPlayer client("new", {.testPayments = true});
    const int gold = client.snapshot.player->gold;
    const auto order = client.ask(ChargeTempRequest{.value = 2});
    ASSERT_EQ(order.isSuccess, 1);
    EXPECT_TRUE(client.ask(ChargeTempRequest{.value = 99}).refused);
    // The role in the result is set only when the payment is granted, which makes it the sign of
    // success.
    const auto pay = [&](std::string_view payID, std::string_view secret) {
        return static_cast<bool>(client.world.settlePayment(payID, secret).role);
    };
    const auto other = client.ask(ChargeTempRequest{.value = 2});
    // The secret must belong to the very order: another order's secret, an empty one and an
    // unknown order all fail and leave the gold as it was.
    for (const auto& [payID, secret] :
         {std::pair{order.payID, other.extraInfo}, {order.payID, ""}, {"", ""}, {"1", "1"}}) {
        EXPECT_FALSE(pay(payID, secret));
    }
    EXPECT_EQ(client.account().record.gold, gold);

    const int left = client.ask(OnlineLeftTimeRequest{}).left;
    base::Clock::advance(9000);
    EXPECT_TRUE(pay(order.payID, order.extraInfo));
    EXPECT_EQ(client.ask(OnlineLeftTimeRequest{}).left, left - 9) << "the payment takes no time from the online reward";
    EXPECT_FALSE(pay(order.payID, order.extraInfo)) << "repeated";
    const TPlayer paid = client.account().record;
    // The first payment brings 300 twice, 600 in all, but counts as 300 towards sumCharge. The
    // second order, opened before that payment, adds the plain 300 and makes 900.
    EXPECT_TRUE(paid.gold == gold + 600 && paid.sumCharge == 300 && paid.vipLevel == 2) << "the first time is doubled";
    EXPECT_EQ(client.ask(PayListRequest{}).paySnaps->at(1).show, 1);
    EXPECT_TRUE(pay(other.payID, other.extraInfo));
    EXPECT_EQ(client.account().record.gold, gold + 900);
}

TEST(Recharge, AMonthCardIsRenewedNearItsEnd) {
    constexpr int kMonthCard = 7;
    TestPlayer client("new", {.testPayments = true});
    const auto buy = [&] {
        const auto order = client.ask(ChargeTempRequest{.value = kMonthCard});
        return client.world.settlePayment(order.payID, order.extraInfo).role == client.credentials.roleID;
    };
    EXPECT_TRUE(buy());
    // After 27 of 30 days exactly three are left, which is still too early. One second later the
    // renewal goes through.
    base::Clock::advance(27 * TestPlayer::kDayMs);
    EXPECT_FALSE(buy());
    base::Clock::advance(1000);
    EXPECT_TRUE(buy());
    // The new 30 days are added to the rest of the old: 3 days less one second plus 30 days make
    // 33 days less one second. The difference is in seconds, although advance takes milliseconds.
    client.edit(
        [](Player& player) { EXPECT_EQ(player.state<MonthCard>().until - base::Clock::now(), 33 * 24 * 3600 - 1); });
}

}  // namespace
}  // namespace salient::server
