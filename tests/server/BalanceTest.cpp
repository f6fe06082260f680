#include "tests/server/PlainPlayer.h"

namespace salient::server {
namespace {

constexpr int kLastStage = 60;
constexpr int kLastElite = 612;
constexpr int kBosses[] = {6001, 6011};
constexpr int kShortestCampaign = 10;  // days
constexpr int kRobberyLevel = 16;      // the last of the guild, the arena and the robbery to open

TEST(Balance, WhoNeverPaysWinsTheCampaignWithinAMonth) {
    PlainPlayer player(PlainPlayer::Habit::Grows);
    for (int day = 1; day <= 30 && (!player.dayOf(kLastStage) || !player.dayOf(kLastElite)); ++day) player.playDay();
    SCOPED_TRACE(player.diary());
    EXPECT_EQ(player.dayOf(12), 1) << "the first chapter";
    EXPECT_LE(player.dayOfLevel(kRobberyLevel), 7);
    EXPECT_GE(player.dayOf(kLastStage), kShortestCampaign);
    EXPECT_TRUE(player.dayOf(kLastElite));
    for (const int boss : kBosses) EXPECT_TRUE(player.dayOf(boss)) << boss;
    EXPECT_LE(player.longestStandstill(), 3);
}

TEST(Balance, WhoNeverGrowsHisTroopsIsStoppedInTheSecondChapter) {
    PlainPlayer player(PlainPlayer::Habit::OnlyFights);
    for (int day = 1; day <= 5; ++day) player.playDay();
    EXPECT_TRUE(player.dayOf(13));
    EXPECT_FALSE(player.dayOf(25));
}

}  // namespace
}  // namespace salient::server
