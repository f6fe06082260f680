/*
 * Plays the campaign day by day with a simulated player and holds the game's data to a pace:
 * neither too fast nor stuck, and halted early if he only fights. A listener gathers the kinds of
 * deeds announced during play, and the goal tables are then checked against them.
 */
#include <set>

#include "common/Data/DataManager.h"
#include "server/Game/Goals.h"
#include "tests/server/PlainPlayer.h"

namespace salient::server {
namespace {

constexpr int kLastStage = 60;
constexpr int kLastElite = 612;
constexpr int kBosses[] = {6001, 6011};
constexpr int kShortestCampaign = 10;  // days
constexpr int kRobberyLevel = 16;      // the last of the guild, the arena and the robbery to open

// Filled by the listener below for whichever player acts and not cleared between tests, so it
// tells which kinds of deeds occurred, not whose they were.
std::set<Deed> deedsHeard;

void hear(Player&, const DeedDone& done) {
    deedsHeard.insert(done.deed);
}

const Registration balanceListener{hear};

/// Whether some deed of his has counted for it, if it counts deeds.
bool hasAdvanced(const Goal& goal, const Account& account) {
    // A goal that measures the account passes at once; any other needs a heard deed that moves it
    // up from 0.
    return goal.measure(account) ||
           std::ranges::any_of(deedsHeard, [&](Deed deed) { return goal.progress(0, DeedDone{deed}) > 0; });
}

TEST(Balance, WhoNeverPaysWinsTheCampaignWithinAMonth) {
    PlainPlayer player(PlainPlayer::Habit::Grows);
    // Stops once both last stages are won, or after day 30.
    for (int day = 1; day <= 30 && (!player.dayOf(kLastStage) || !player.dayOf(kLastElite)); ++day) player.playDay();
    SCOPED_TRACE(player.diary());
    EXPECT_EQ(player.dayOf(12), 1) << "the first chapter";
    EXPECT_LE(player.dayOfLevel(kRobberyLevel), 7);
    EXPECT_GE(player.dayOf(kLastStage), kShortestCampaign);
    EXPECT_TRUE(player.dayOf(kLastElite));
    for (const int boss : kBosses) EXPECT_TRUE(player.dayOf(boss)) << boss;
    EXPECT_LE(player.longestStandstill(), 1) << "days";
    EXPECT_LE(player.minutesADay(), 50);
    for (const char* table : {"TaskTemp", "ChengJiu", "HuoYueTemp"}) {
        for (const Row* row : DataManager::getTempData(table)) {
            EXPECT_TRUE(hasAdvanced(Goal(*row), player.me()))
                << "nobody announces what this counts: " << row->text("title");
        }
    }
}

TEST(Balance, WhoNeverGrowsHisTroopsIsStoppedInTheSecondChapter) {
    PlainPlayer player(PlainPlayer::Habit::OnlyFights);
    for (int day = 1; day <= 5; ++day) player.playDay();
    EXPECT_TRUE(player.dayOf(13));
    EXPECT_FALSE(player.dayOf(25));
}

}  // namespace
}  // namespace salient::server
