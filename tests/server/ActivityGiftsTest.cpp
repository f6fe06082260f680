/*
 * Checks the gifts a player can claim for levels, recharges, VIP rank, meals and special events.
 * The tests drive a TestPlayer with requests, change the account directly through edit(), and move
 * base::Clock forward to reach later hours and days. They then compare replies, the account and
 * the pushed red points. The pushes are those of the latest request or edit, so raised() has to be
 * called before the next one.
 */
#include "common/Data/ActivityTab.h"
#include "common/Protocol/Activity.h"
#include "common/Protocol/Mail.h"
#include "common/Protocol/Operat.h"
#include "common/Protocol/Player.h"
#include "server/Frame/Orders.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Stamina.h"
#include "server/Game/Training.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

using Mark = CommonRedPoint::Type;

/// How often the last request or edit has raised a mark.
int raised(const TestPlayer& client, Mark mark) {
    // Counting, instead of just looking for the mark, lets a test notice that it was pushed twice.
    const auto marks = client.pushes<RedPointNotify>();
    return static_cast<int>(std::ranges::count(marks, mark, [](const RedPointNotify& push) { return *push.key; }));
}

// The reply names the tabs to be hidden, so a tab counts as closed when its number is in that
// list.
bool isClosed(TestPlayer& client, ActivityTab tab) {
    const std::vector<int> closes = client.ask(OperatFunRequest{}).closes;
    return std::ranges::count(closes, static_cast<int>(tab)) > 0;
}

// The order is announced inside an edit, so the pushes it causes can be read with raised()
// straight afterwards.
void pay(TestPlayer& client, int shopID) {
    client.edit([=](Player& player) { player.announce(OrderPaid{shopID}); });
}

std::vector<MailSnap> mails(TestPlayer& client, std::string_view title) {
    std::vector<MailSnap> all = client.ask(GetAllMailRequest{}).mailSnaps;
    std::erase_if(all, [&](const MailSnap& mail) { return mail.title != title; });
    return all;
}

TEST(LevelGifts, AreTakenOnceAndInOrder) {
    TestPlayer client("rookie");
    const auto take = [&](int level) { return client.ask(LevelRewardRequest{.level = level}).isSuccess == 1; };
    EXPECT_FALSE(take(5));
    client.edit([](Player& player) { setLevel(player, 11); });
    EXPECT_EQ(raised(client, Mark::Levelpack), 1);
    const int gold = client.account().record.gold;
    // The player is level 11, but the gift of level 10 stays refused until that of level 5 has
    // been taken.
    EXPECT_FALSE(take(10));
    EXPECT_TRUE(take(5));
    EXPECT_EQ(client.account().record.gold, gold + 25);
    EXPECT_EQ(raised(client, Mark::Levelpack), 1) << "level 10 waits";
    EXPECT_FALSE(take(5));
    EXPECT_TRUE(take(10));
    // The next gift needs level 15 and the player is at 11, so nothing is left to claim.
    EXPECT_EQ(raised(client, Mark::Levelpack), 0);
    EXPECT_FALSE(take(15));
    EXPECT_EQ(client.ask(ViewLevelRequest{}).levels, (std::vector{5, 10}));

    client.edit([](Player& player) { setLevel(player, 100); });
    // Eighteen gifts, from 15 to 100 in steps of 5. Taking the last one closes the tab, which is
    // checked below.
    for (int level = 15; level <= 100; level += 5) EXPECT_TRUE(take(level)) << level;
    EXPECT_FALSE(take(105));
    EXPECT_TRUE(isClosed(client, ActivityTab::dengJi));
}

TEST(RechargeGifts, FollowTheFirstRecharge) {
    TestPlayer client("rookie");
    // The value goes from 0 before any payment to 2 while the reward waits, and to 1 once it has
    // been taken.
    const auto charge = [&] { return client.ask(ChargeDetailRequest{}).charge; };
    EXPECT_EQ(charge(), 0);
    EXPECT_TRUE(client.ask(FirstChargeRewardRequest{}).refused);
    pay(client, 1);
    EXPECT_EQ(raised(client, Mark::FirstRecharge), 1);
    EXPECT_EQ(charge(), 2);
    const std::size_t cards = client.account().soldiers.size();
    EXPECT_FALSE(client.ask(FirstChargeRewardRequest{}).firstRecharge.empty());
    // The reward includes a soldier, so the account has one card more.
    EXPECT_EQ(client.account().soldiers.size(), cards + 1);
    EXPECT_TRUE(client.ask(FirstChargeRewardRequest{}).refused);
    EXPECT_EQ(charge(), 1);
    EXPECT_TRUE(isClosed(client, ActivityTab::shouChong));
}

TEST(RechargeGifts, AMonthCardPaysOnThirtyDays) {
    constexpr int kMonthCard = 7;
    TestPlayer client("rookie");
    EXPECT_TRUE(client.ask(MonthCardRewardRequest{}).refused);
    pay(client, kMonthCard);
    EXPECT_EQ(mails(client, "月卡赠礼").size(), 1U);
    int claims = 0;
    // Runs five days past the card's end, to show that the claims stop by themselves.
    for (int day = 0; day < 35; ++day) {
        const auto view = client.ask(ViewCardRequest{});
        // The day of purchase counts: day 0 shows 30, day 29 shows 1, and from day 30 on it stays
        // at 0.
        EXPECT_EQ(view.leftDay, std::max(0, 30 - day));
        const int gold = client.account().record.gold;
        claims += client.ask(MonthCardRewardRequest{}).isSuccess;
        // The 100 gold come on days 0 to 29 only, which makes the 30 claims counted below.
        EXPECT_EQ(client.account().record.gold, gold + (view.leftDay > 0 ? 100 : 0));
        EXPECT_TRUE(client.ask(MonthCardRewardRequest{}).refused);
        base::Clock::advance(TestPlayer::kDayMs);
    }
    EXPECT_EQ(claims, 30);
    pay(client, kMonthCard);
    EXPECT_EQ(mails(client, "月卡赠礼").size(), 1U) << "with the first card only";
}

TEST(ChargeRounds, RewardEachDayAndThreeOfARound) {
    TestPlayer client("rookie");
    const auto view = [&] { return client.ask(ChargeOpenRequest{}); };
    const auto take = [&](int tempID) { return client.ask(ChargeRewardRequest{.tempID = tempID}).isSuccess == 1; };
    // The test's clock stands on a Friday.
    EXPECT_EQ(view().leftDay, 3);
    // The first entry is that of the current day, 5 on a Friday. The round ends with Sunday, hence
    // the three days left, and three days later a Monday opens a full round of seven.
    EXPECT_EQ(view().chargeSnaps.front().tempID, 5);
    EXPECT_EQ(view().needGold, 60);
    // Nothing has been paid yet, so neither the day's reward nor number 0, the reward of the whole
    // round, can be had.
    EXPECT_FALSE(take(5) || take(0));
    base::Clock::advance(3 * TestPlayer::kDayMs);
    EXPECT_EQ(view().leftDay, 7);

    for (int day = 1; day <= 3; ++day) {
        EXPECT_EQ(view().chargeSnaps.front().isRec, 1);
        pay(client, 1);
        EXPECT_EQ(raised(client, Mark::Recharge), 1);
        EXPECT_EQ(view().chargeSnaps.front().isRec, 2);
        // The round's reward becomes claimable, shown as 2, only with the third paid day; after it
        // is taken the value is 1.
        EXPECT_EQ(view().total, day == 3 ? 2 : 0);
        EXPECT_FALSE(take(day + 1));
        const bool isForgotten = day == 2;
        // On the second day take() is skipped by the short circuit, and true differs from false.
        // On the other days the left side is false, so the line passes only if take() succeeds.
        EXPECT_NE(isForgotten, !isForgotten && take(day));
        EXPECT_FALSE(!isForgotten && take(day));
        // The clock stays on the third day, so that the round's reward is claimed within its
        // round.
        if (day < 3) base::Clock::advance(TestPlayer::kDayMs);
    }
    EXPECT_EQ(mails(client, "充值奖励补发").size(), 1U) << "the second day's";
    EXPECT_TRUE(take(0));
    EXPECT_FALSE(take(0));
    EXPECT_EQ(view().total, 1);
    base::Clock::advance(7 * TestPlayer::kDayMs);
    EXPECT_EQ(view().total, 0);
    // Everything else was claimed, so the new round brings no second letter.
    EXPECT_EQ(mails(client, "充值奖励补发").size(), 1U);
}

TEST(VipGifts, OneForEachLevelAndOneADay) {
    TestPlayer client("rookie");
    // Type 0 asks for the next level gift, type 1 for the gift of the day; 2 is refused as
    // unknown.
    const auto take = [&](int type) { return client.ask(VipRewardRequest{.type = type}); };
    EXPECT_TRUE(take(0).refused);
    client.edit([](Player& player) { player.record.vipLevel = 2; });
    EXPECT_EQ(client.ask(VipOpenRequest{}).nextVipRewardStatus, 1);
    // At level 2 two gifts wait, and each request hands out one, lowest level first.
    EXPECT_EQ(take(0).vipRewardStatus, 0) << "level 2 waits";
    EXPECT_EQ(raised(client, Mark::VipAward), 1);
    const VipGiftReply last = take(0);
    EXPECT_TRUE(last.vipRewardStatus == 1 && last.nextVipRewardStatus == 3);
    EXPECT_TRUE(take(0).refused);
    EXPECT_EQ(take(1).vipDayStatus, 1);
    // The mark goes only when both the level gifts and the day's gift have been taken.
    EXPECT_EQ(raised(client, Mark::VipAward), 0);
    EXPECT_TRUE(take(1).refused);
    EXPECT_TRUE(take(2).refused);
    base::Clock::advance(TestPlayer::kDayMs);
    EXPECT_FALSE(take(1).refused);

    client.edit([](Player& player) { player.record.vipLevel = 12; });
    for (int level = 3; level <= 12; ++level) EXPECT_FALSE(take(0).refused) << level;
    // No gift follows that of level 12, so the number stays there instead of moving to 13.
    EXPECT_EQ(client.ask(VipOpenRequest{}).nextVipRewardStatus, 12);
}

TEST(Meals, AreServedOnceEachInTheirHours) {
    TestPlayer client("rookie");
    const auto view = [&] { return client.ask(ViewEatPowerRequest{}); };
    const auto eats = [&](int taps) {
        const int stamina = staminaOf(client.account());
        const bool isServed = client.ask(EatPowerRequest{.eatTimes = taps}).isSuccess == 1;
        // A served meal gives one point of stamina for each tap, and a refused one leaves stamina
        // as it was.
        EXPECT_EQ(staminaOf(client.account()), stamina + (isServed ? taps : 0));
        return isServed;
    };
    EXPECT_EQ(view().historyTims, 70);
    // The taps must lie between 1 and 150. The record stands at 70, so the 71 below beat it and
    // put the player's name on it.
    EXPECT_FALSE(eats(0) || eats(151));
    EXPECT_TRUE(eats(71));
    EXPECT_FALSE(eats(5));
    EXPECT_TRUE(view().first == 1 && view().isEatTime == 1 && view().isOpen == 0 && view().lastTime == 71);
    EXPECT_EQ(view().historyName, client.account().record.name);

    struct Case {
        int hour;  ///< After noon.
        int leftHours;
        bool isMeal;
    };
    int now = 0;
    // The clock starts at noon, so the meals run from 18 to 20, from 8 to 10 and from 12 to 14
    // o'clock. The hours left count to the end of a meal or, between meals, to the start of the
    // next: at 20:00 that is 12 hours.
    for (const Case& c :
         {Case{2, 4, false}, {6, 2, true}, {8, 12, false}, {20, 2, true}, {22, 2, false}, {24, 2, true}}) {
        base::Clock::advance((c.hour - now) * TestPlayer::kHourMs);
        now = c.hour;
        // An edit that changes nothing still sends the marks that are due, which is all that is
        // wanted here.
        client.edit([](Player&) {});
        EXPECT_EQ(raised(client, Mark::EatChicken), c.isMeal) << c.hour;
        EXPECT_EQ(view().isOpen == 1, c.isMeal) << c.hour;
        EXPECT_EQ(view().leftTime, c.leftHours * TestPlayer::kHourMs) << c.hour;
    }
    // It is now 14:00:14. Taps that come 14 seconds after the meal's end still count, while the
    // later try at 20:00:15 is a second too late.
    base::Clock::advance(2 * TestPlayer::kHourMs + 14'000);
    EXPECT_TRUE(eats(10)) << "the game began in time";
    base::Clock::advance(6 * TestPlayer::kHourMs + 1000);
    EXPECT_FALSE(eats(10));
}

TEST(SpecialEvents, GrantTheirOwnRewardOnce) {
    TestPlayer client("rookie");
    const auto event = [&](int tempID) {
        const auto events = client.ask(GetAllActivityRequest{}).activitySnaps;
        const ActivitySnap* snap = findBy(events, &ActivitySnap::tempID, tempID);
        // An event missing from the list becomes an empty snap, whose tempID of 0 is what the last
        // check relies on.
        return snap ? *snap : ActivitySnap{};
    };
    const auto take = [&](int tempID) {
        // The request names a reward of its own choosing, but the account gains just the 50 gold
        // that the server has set for the event.
        return !client.ask(GetRewardRequest{.tempID = tempID, .reward = "1*3,1,9999"}).refused;
    };
    // rewardType is 0 while the condition is unmet, 2 when the reward can be taken and 1
    // afterwards.
    EXPECT_TRUE(event(1).rewardType == 0 && !take(1));
    client.edit([](Player& player) { setLevel(player, 10); });
    EXPECT_EQ(event(1).rewardType, 2);
    const int gold = client.account().record.gold;
    EXPECT_TRUE(take(1));
    EXPECT_EQ(client.account().record.gold, gold + 50);
    EXPECT_TRUE(event(1).rewardType == 1 && !take(1));
    EXPECT_TRUE(event(2).reward.empty() && !take(2));
    EXPECT_TRUE(event(3).openDates > base::Clock::nowMs() && !take(3) && !take(4));
    base::Clock::advance(14 * TestPlayer::kDayMs);
    EXPECT_EQ(event(1).tempID, 0) << "over";
}

}  // namespace
}  // namespace salient::server
