/*
 * Follows the rewards that depend on the day: monthly sign-in, time online, login days and
 * liveness points. The fixture moves a virtual clock and then makes an empty edit, so that the
 * server notices the new time and pushes what changed. The tests read red marks from those pushes
 * and rewards from the stored account. Since each request or edit replaces the pushes, marks have
 * to be read before the next one.
 */
#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Sign.h"
#include "common/Protocol/Vitality.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

using CommonRedPoint::Type;

constexpr std::int64_t kMinuteMs = 60'000;

class WelfareDaily : public testing::Test {
protected:
    TestPlayer client;  // Noon of October 4th.

    // The empty edit matters: advancing the clock alone sends nothing, and `raised` would still
    // count the pushes of an earlier request.
    void pass(std::int64_t ms) {
        base::Clock::advance(ms);
        client.edit([](Player&) {});
    }
    int held(const Award& kind) { return countOf(client.account(), kind); }
    // Counts only in the answer to the last request or edit. `held` reads the stored account and
    // leaves those packets alone.
    int raised(Type mark) { return std::ranges::count(client.pushes<RedPointNotify>(), mark, &RedPointNotify::key); }

    /// How many times over the month's reward of that day came with the next sign-in.
    int timesSigned(int day) {
        // `day` is the number of the sign-in within the month, not the date: the first one here
        // falls on October 4th. The row is looked up for month 10, so this works in October only.
        const Award award =
            Tool::splitGoods1(DataManager::requireItem("SignTemp", "month", 10, "tempID", day).text("reward"));
        const int before = held(award);
        const bool isRefused = client.ask(SignInRequest{}).refused;
        // If the reward is 50 and the account gained 100, the result is 2. Nothing gained gives 0,
        // which must go together with a refusal.
        const int times = (held(award) - before) / award.num;
        EXPECT_EQ(isRefused, times == 0);
        return times;
    }
};

TEST_F(WelfareDaily, AMonthIsSignedInOrderAndItsVipDaysTwice) {
    for (int day = 1; day <= 4; ++day) {
        EXPECT_EQ(timesSigned(day), 1);
        EXPECT_EQ(timesSigned(day), 0);
        pass(TestPlayer::kDayMs);
        EXPECT_EQ(raised(Type::DaliySign), 1);
    }
    EXPECT_EQ(timesSigned(5), 1);
    EXPECT_EQ(timesSigned(5), 0) << "VIP 0 has no extra";
    // Day 5 was signed at VIP 0, which paid once. Reaching VIP 2 on the same day makes the second
    // share claimable, and the edit itself raises the mark.
    client.edit([](Player& player) { player.record.vipLevel = 2; });
    EXPECT_EQ(raised(Type::DaliySign), 1) << "the extra can be taken now";
    EXPECT_EQ(timesSigned(5), 1);
    EXPECT_EQ(timesSigned(5), 0);

    for (int day = 6; day <= 9; ++day) {
        pass(TestPlayer::kDayMs);
        EXPECT_EQ(timesSigned(day), 1);
    }
    pass(TestPlayer::kDayMs);
    // VIP 2 holds from the start of this day, so one sign-in pays both shares.
    EXPECT_EQ(timesSigned(10), 2);
    const auto state = client.ask(AllSignDetailRequest{});
    EXPECT_EQ(std::tuple(state.month, state.totalSign, state.daySign, state.vipSign), std::tuple(10, 10, 1, 1));

    // Nine days have passed since October 4th, so 20 more lead from October 13th to November 2nd.
    // Going back by 20 returns to the same October day.
    pass(20 * TestPlayer::kDayMs);
    const auto november = client.ask(AllSignDetailRequest{});
    EXPECT_EQ(std::tuple(november.month, november.totalSign, november.daySign), std::tuple(11, 0, 0));
    pass(-20 * TestPlayer::kDayMs);
    EXPECT_EQ(client.ask(AllSignDetailRequest{}).totalSign, 10) << "each month keeps its count";
}

TEST_F(WelfareDaily, OnlyTimeInTheGameTodayCountsForTheOnlineRewards) {
    const auto left = [&] { return client.ask(OnlineLeftTimeRequest{}).left; };
    EXPECT_EQ(left(), 300);
    pass(4 * kMinuteMs);
    EXPECT_EQ(left(), 60);

    // Advances without an edit, so the server handles nothing during this hour. The session is
    // then emptied and enters anew, as after a disconnection.
    base::Clock::advance(TestPlayer::kHourMs);
    client.session = {.zoneID = client.credentials.zoneID};
    client.enter();
    EXPECT_EQ(left(), 60) << "an hour away";
    EXPECT_TRUE(client.ask(OnlineRewardRequest{.tempID = 1}).refused);
    pass(7 * kMinuteMs);
    EXPECT_EQ(raised(Type::OnlineReward), 1);
    // 4 + 7 = 11 minutes are 660 seconds, and the first reward is due at 300: 300 - 660 = -360. A
    // negative value tells how long the reward has been waiting.
    EXPECT_EQ(left(), -6 * 60);

    EXPECT_TRUE(client.ask(OnlineRewardRequest{.tempID = 2}).refused) << "out of order";
    const auto first = client.ask(OnlineRewardRequest{.tempID = 1});
    // The second reward is due at 600 seconds: 600 - 660 = -60, so it can be taken at once.
    EXPECT_EQ(std::pair(first.step, first.left), std::pair(1, -60));
    EXPECT_EQ(raised(Type::OnlineReward), 1) << "the second waits already";
    EXPECT_TRUE(client.ask(OnlineRewardRequest{.tempID = 1}).refused);
    EXPECT_EQ(client.ask(OnlineRewardRequest{.tempID = 2}).step, 2);
    EXPECT_EQ(raised(Type::OnlineReward), 0);

    pass(TestPlayer::kHourMs);
    for (int reward = 3; reward <= 5; ++reward) client.ask(OnlineRewardRequest{.tempID = reward});
    const auto last = client.ask(OnlineLeftTimeRequest{});
    EXPECT_EQ(last.step, 5);
    EXPECT_LE(last.left, 0);

    // Across midnight, only what lies behind it counts.
    pass(TestPlayer::kDayMs - base::Clock::nowMs() % TestPlayer::kDayMs + 2 * kMinuteMs);
    const auto tomorrow = client.ask(OnlineLeftTimeRequest{});
    // Two minutes after midnight, 300 - 120 = 180 seconds are left, and the steps start again from
    // 0.
    EXPECT_EQ(std::pair(tomorrow.step, tomorrow.left), std::pair(0, 180));
}

TEST_F(WelfareDaily, AMissedLoginDayIsNotLostAndTheEighthBringsATroop) {
    const Award troop{Constant::TYPETAB::SOLDIER, 233, 1};
    const int diamondsBefore = held(diamonds(1));
    for (int day = 1; day <= 8; ++day) {
        EXPECT_EQ(client.ask(KeepPopUpRequest{}).isPop, 1);
        // Also checked before the eighth claim, so the troop can come from that claim only.
        EXPECT_EQ(held(troop), 0);
        const auto claim = client.ask(KeepLoginReceiveAwardRequest{});
        EXPECT_EQ(std::pair(claim.lastReceiveDay, claim.todayIsReceive), std::pair(day, 1));
        EXPECT_EQ(client.ask(KeepPopUpRequest{}).isPop, 0);
        EXPECT_TRUE(client.ask(KeepLoginReceiveAwardRequest{}).refused);
        // Moves on by 2, 3, 1, 2, 3, 1, 2 and 3 days. lastReceiveDay must still rise by one each
        // time, because it counts claims and not calendar days.
        pass(day % 3 * TestPlayer::kDayMs + TestPlayer::kDayMs);
    }
    EXPECT_EQ(held(troop), 1);
    EXPECT_EQ(held(diamonds(1)), diamondsBefore + 300);
    EXPECT_TRUE(client.ask(KeepLoginReceiveAwardRequest{}).refused);
    EXPECT_EQ(client.ask(KeepPopUpRequest{}).isPop, 0);
}

TEST_F(WelfareDaily, DeedsBringLivenessAndItsTiersAreClaimedOnce) {
    const auto start = client.ask(GetAllVitalityRequest{});
    EXPECT_EQ(std::pair(start.totalScore, start.vitalitySnapList.size()), std::pair(10, std::size_t{16}));
    client.edit([](Player& player) {
        // Announced first, so its push carries the score before the other two deeds are added.
        player.announce(DeedDone{Deed::DrawCard, 10});
        player.announce(DeedDone{Deed::WinStage, 2});
        player.announce(DeedDone{Deed::SweepStage, 3});
    });
    const auto news = client.pushes<VitalityItemNotify>();
    const auto draws = std::ranges::find(news, 107, [](const auto& push) { return push.snap.tempID; });
    ASSERT_NE(draws, news.end());
    // Ten draws were announced but only 3 count. They lift the score from 10 to 25, and the other
    // two deeds bring it to 45.
    EXPECT_EQ(std::pair(draws->snap.finishTimes, draws->totalScore), std::pair(3, 25));
    EXPECT_EQ(client.ask(GetAllVitalityRequest{}).totalScore, 45);
    EXPECT_EQ(raised(Type::Activity), 0);

    const auto claim = [&](int tier) { return client.ask(GetVitalityRewardRequest{.levelStep = tier}); };
    const int money = held(coins(1));
    // levelStep collects the claimed tiers as bits: tier 3 gives 4, tier 1 makes it 5 and tier 2
    // makes it 7. Claiming out of order is allowed.
    EXPECT_EQ(claim(3).levelStep, 4) << "35 points are enough";
    EXPECT_EQ(raised(Type::Activity), 1) << "two more wait";
    EXPECT_EQ(claim(1).levelStep, 5);
    EXPECT_EQ(held(coins(1)), money + 5000);
    EXPECT_EQ(claim(2).levelStep, 7);
    EXPECT_EQ(raised(Type::Activity), 0);
    for (const int tier : {0, 1, 4, 7}) EXPECT_TRUE(claim(tier).refused) << tier;
    // Still only the 5000 coins of tier 1: neither tier 2 nor the refused claims added any.
    EXPECT_EQ(held(coins(1)), money + 5000);

    pass(TestPlayer::kDayMs);
    const auto tomorrow = client.pushes<VitalityNotify>().at(0);
    // A new day clears the claimed tiers and puts the score back to its starting 10.
    EXPECT_EQ(std::pair(tomorrow.levelStep, tomorrow.totalScore), std::pair(0, 10));
}

}  // namespace
}  // namespace salient::server
