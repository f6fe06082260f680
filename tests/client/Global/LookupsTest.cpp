/*
 * Looks things up in the game's tables, the local player state and, for a single card, on the
 * server. The lookups are given known and unknown codes, so their fallbacks are checked as well as
 * their answers.
 */
#include "client/Global/Lookups.h"

#include "client/Global/PlayerState.h"
#include "client/Widget/Openers.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Guild.h"
#include "tests/client/Widget/Screen.h"

namespace salient {
namespace {

using LookupsTest = Screen;

TEST_F(LookupsTest, UnknownCodesGetTheirFallbacks) {
    EXPECT_EQ(Tool::getPlayerIcon(), "res/not_package/player_avatar/1.png");
    EXPECT_EQ(Tool::getAvatartPathByID("101"), "res/not_package/player_avatar/default.png");
    EXPECT_EQ(Tool::getAvatarList(IconType::GuildEmblem).at(101), "res/not_package/guild_icon/1.png");
    EXPECT_EQ(Tool::getGuojiBackground(5), Tool::getGuojiBackground(4));
    EXPECT_EQ(Tool::getPropertyDesByType(2), "攻击");
    EXPECT_EQ(Tool::getPropertyDesByType(999), "");

    playerState().player.playerID = Id{1};
    const MemberSnap members[] = {{.snap = {Id{1}}, .jobWeight = 2}, {.snap = {Id{2}}, .jobWeight = 4}};
    EXPECT_EQ(Tool::getJob(members), GuildJob::ViceLeader);
    // Player 2 is a member whose weight stands for no job, and player 3 is no member. Both get an
    // empty result.
    EXPECT_FALSE(Tool::getJob(members, Id{2}) || Tool::getJob(members, Id{3}));
}

TEST_F(LookupsTest, OnlyAFinishedUnclaimedMainTaskWaits) {
    const int daily = DataManager::getTempData("TaskTemp").back()->integer("tempID");
    // Each task misses one condition: the first is no main task, the second has its reward
    // already, the third is not finished. Finishing the third is then enough.
    playerState().newTaskSnaps = {
        {{.tempID = daily, .finish = 1}}, {{.tempID = 1, .finish = 1, .reward = 1}}, {{.tempID = 1}}};
    EXPECT_FALSE(Tool::getTaskReward());
    playerState().newTaskSnaps.back().finish = 1;
    EXPECT_TRUE(Tool::getTaskReward());
}

TEST_F(LookupsTest, ACardIsFetchedFromTheServerAndAMissingOneIsNot) {
    driver.login("veteran", drive::Driver::Landing::Backdrop);
    const SoldierSnap card = PlayerInfo::state.soldierSnapList.begin()->second;
    std::vector<int> seen;
    // The missing card is asked for first, so the request for the real one also shows that a
    // failure does not block the next.
    for (const Id soldierID : {Id{987654321}, card.soldierID}) {
        Tool::SeeSoldier(&driver.scene(), PlayerInfo::state.player.playerID, soldierID,
                         [&](const SoldierSnap& snap) { seen.push_back(snap.tempID); });
    }
    // The answers arrive while the driver waits, so `seen` must outlive the calls that captured
    // it.
    driver.wait(0.5);
    EXPECT_EQ(seen, std::vector{card.tempID});
}

}  // namespace
}  // namespace salient
