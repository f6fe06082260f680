/*
 * Checks that waits, daily rewards and earnings stay right when the server's clock was wrong for a
 * time and is then corrected. A test lets the player act under the wrong clock, moves the clock
 * back to the right time and looks at what the times remembered from before now lead to. The clock
 * is shared by the whole process, so each shift has to be matched by its opposite.
 */
#include "common/Protocol/Activity.h"
#include "common/Protocol/Guild.h"
#include "common/Protocol/Mall.h"
#include "common/Protocol/Sign.h"
#include "server/Game/Awards.h"
#include "server/Game/Moments.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

/// A player whose clock is ahead until `setRight`: by forty days, into another month, unless told otherwise.
struct Ahead : TestPlayer {
    static constexpr std::int64_t kError = 40 * kDayMs;

    // The base class is constructed first, so the clock moves only after the player has been set
    // up.
    explicit Ahead(std::string_view account, std::int64_t error = kError) : TestPlayer(account), error(error) {
        base::Clock::advance(error);
    }
    // Meant to be called once; a second call would put the clock behind by the same error.
    void setRight() { base::Clock::advance(-error); }

    const std::int64_t error;
};

TEST(Clock, AWaitThatBeganAheadOfTimeIsNoLongerThanItself) {
    Ahead client("comrade");
    client.ask(ExtractCardRequest{.cardType = 1});
    client.ask(ExtractCardRequest{.cardType = 2});
    client.setRight();
    // Counted from the remembered time, the waits would be forty days longer. They are cut to
    // their full length instead: 600 seconds and a day.
    EXPECT_EQ(client.ask(GetExtractCardRequest{}).leftTimes, (std::vector{600, 24 * 3600}));
    base::Clock::advance(600'000);
    EXPECT_EQ(client.ask(GetExtractCardRequest{}).leftTimes, (std::vector{0, 24 * 3600 - 600}));
}

TEST(Clock, EachDateBringsItsRewardsOnce) {
    Ahead client("comrade");
    const auto signsIn = [&] { return !client.ask(SignInRequest{}).refused; };
    EXPECT_TRUE(signsIn());
    client.setRight();
    EXPECT_FALSE(signsIn()) << "the day had begun before";
    base::Clock::advance(TestPlayer::kDayMs);
    EXPECT_TRUE(signsIn());
    EXPECT_EQ(client.ask(AllSignDetailRequest{}).totalSign, 1) << "the other month has a count of its own";
    // One day has passed since the correction, so this reaches day 40, the date of the first
    // sign-in, which is refused. Day 41 is new and makes the second in that month.
    base::Clock::advance(Ahead::kError - TestPlayer::kDayMs);
    EXPECT_FALSE(signsIn());
    base::Clock::advance(TestPlayer::kDayMs);
    EXPECT_TRUE(signsIn());
    EXPECT_EQ(client.ask(AllSignDetailRequest{}).totalSign, 2);
}

TEST(Clock, WhoBeganAheadOfTimeHasNewDaysAndGoodsAtOnce) {
    Ahead client("veteran");
    // The account is replaced after the clock went ahead, so its whole life begins under the wrong
    // time.
    client.credentials = client.world.prepareAccount("comrade");
    client.session = {.zoneID = client.credentials.zoneID};
    client.enter();
    const auto visitShop = [&] { return client.ask(MallListRequest{.type = 1}).mallIDs; };
    // More than a month of play: every renewal that is remembered lies ahead.
    for (int hours = 0; hours < 800; hours += 6) {
        visitShop();
        base::Clock::advance(6 * TestPlayer::kHourMs);
    }
    // The loop ran 134 times six hours, or 33.5 days. Once the forty days are taken back, the
    // present lies before the very first visit, and still a new day and new goods are due.
    const auto goods = visitShop();
    EXPECT_FALSE(client.ask(SignInRequest{}).refused);
    client.setRight();
    EXPECT_FALSE(client.ask(SignInRequest{}).refused);
    EXPECT_NE(visitShop(), goods);
}

/// Has the player send a mercenary to the camp of a guild of his own.
void postMercenary(TestPlayer& client) {
    // The guild comes first, since the camp belongs to it.
    client.ask(CreateGuildRequest{.name = "双子星", .icon = "res/not_package/guild_icon/1.png"});
    client.ask(SendHireRequest{.soilderID = client.account().soldiers.back().soldierID});
}

TEST(Clock, OneThatWasBehindForAWhileChangesNothing) {
    constexpr std::int64_t kError = 7000 * TestPlayer::kDayMs;
    TestPlayer client("veteran");
    postMercenary(client);
    const auto since = [&] { return client.ask(HireRewardRequest{}).snaps.at(0).sendTime; };
    const auto events = [&] { return client.ask(GetAllActivityRequest{}).activitySnaps.size(); };
    const std::int64_t posted = since();
    const std::size_t open = events();
    // The clock goes back 7000 days, then 14000, then returns to 7000 and to the right time. The
    // posting may not lie in the future meanwhile, and has to be the old one at the end.
    for (const std::int64_t error : {kError, kError, -kError, -kError}) {
        base::Clock::advance(-error);
        EXPECT_LE(since(), base::Clock::nowMs());
        EXPECT_EQ(events(), open);
    }
    EXPECT_EQ(since(), posted);
}

TEST(Clock, AMercenaryPostedAheadOfTimeEarnsFromNowOn) {
    // The small error matters as well: nine hours after the correction are only one hour past the
    // wrong posting time, which would earn 300 instead of 9 * 300 = 2700.
    for (const std::int64_t error : {Ahead::kError, 8 * TestPlayer::kHourMs}) {
        Ahead client("veteran", error);
        postMercenary(client);
        client.setRight();
        const int money = client.account().record.money;
        EXPECT_EQ(client.ask(HireRewardRequest{}).snaps.at(0).sendTime, base::Clock::nowMs());
        base::Clock::advance(9 * TestPlayer::kHourMs);
        EXPECT_FALSE(client.ask(KillGuildRequest{}).refused) << client.warning();
        EXPECT_EQ(client.account().record.money, money + 9 * 300);
    }
}

}  // namespace
}  // namespace salient::server
