/*
 * Plays through tasks, achievements, mail, rankings and profile requests with a TestPlayer, which
 * asks as a client and can also edit the player directly. A test typically edits the player into a
 * state, sends a request, and compares the reply, the pushes and the stored account. The pushes
 * looked at are those of the latest request or edit, so they must be checked before the next one.
 * Days pass by advancing the virtual clock, after which another request brings the changes to
 * light. Many claims are made twice, to show that the second is refused and pays nothing.
 */
#include "common/Data/DataManager.h"
#include "common/Protocol/GuanKa.h"
#include "common/Protocol/Mail.h"
#include "common/Protocol/Mall.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Qualifying.h"
#include "common/Protocol/Rank.h"
#include "common/Protocol/Sign.h"
#include "common/Protocol/Task.h"
#include "server/Game/Awards.h"
#include "server/Game/Goals.h"
#include "server/Game/Training.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

/// The last state of a task among the pushes.
std::optional<TaskSnap> pushedTask(const TestPlayer& client, int tempID) {
    // Later pushes overwrite earlier ones, so the result is what the client would show in the end.
    // It is empty when no push mentions the task, which tests use to show that nothing was sent.
    std::optional<TaskSnap> last;
    for (const TaskChangeNotify& push : client.pushes<TaskChangeNotify>()) {
        if (const TaskSnap* task = findBy(push.taskSnaps, &TaskSnap::tempID, tempID)) last = *task;
    }
    return last;
}

TEST(Tasks, AMainTaskFinishesWithItsStageAndIsClaimedOnce) {
    TestPlayer client;
    ASSERT_EQ(client.snapshot.attainmentSnapList.size(), 1U);
    // The task is already open but its stage is not passed, so the claim comes back with result 0.
    EXPECT_EQ(client.ask(GetTaskRewardRequest{.tempID = 1}).result, 0);
    client.edit([](Player& player) { player.stages = {{.guanKaTempID = 1, .isPass = true, .maxPassStar = 2}}; });
    EXPECT_TRUE(pushedTask(client, 1)->finish == 1 && pushedTask(client, 1)->status == ProgressStatus::Changed);

    const Award biscuits = goods(8001, 3);
    // The account may hold some of these goods already, so the reward is measured as a difference.
    // It is compared after the second claim, which must not add another three.
    const int before = countOf(client.account(), biscuits);
    EXPECT_EQ(client.ask(GetTaskRewardRequest{.tempID = 1}).result, 1);
    EXPECT_FALSE(pushedTask(client, 1)) << "the client drops a claimed task by itself";
    EXPECT_EQ(client.account().record.exp, 10);
    EXPECT_TRUE(client.ask(GetTaskRewardRequest{.tempID = 1}).refused);
    EXPECT_EQ(countOf(client.account(), biscuits), before + biscuits.num);
}

TEST(Tasks, AClaimOpensTheNextOfItsChain) {
    TestPlayer client;
    client.edit([](Player& player) { setLevel(player, 10); });
    // Level 10 completes task 501, yet its successor stays unannounced until 501 is claimed.
    EXPECT_EQ(pushedTask(client, 501)->finish, 1);
    EXPECT_FALSE(pushedTask(client, 502));
    client.ask(GetTaskRewardRequest{.tempID = 501});
    const TaskSnap next = pushedTask(client, 502).value();
    // The new task starts from the level already reached, 10, which is not enough to finish it.
    EXPECT_TRUE(next.status == ProgressStatus::New && next.conditionOne == 10 && next.finish == 0);
}

TEST(Tasks, DailyTasksCountDeedsAndComeBackOvernight) {
    constexpr int kBuyStamina = 1003;
    TestPlayer client("veteran");
    client.ask(BuyPowerRequest{});
    EXPECT_EQ(pushedTask(client, kBuyStamina)->finish, 1);
    // The task was finished but not claimed, and the night takes it away. A new purchase must then
    // count from the start, and after the claim a further purchase on the same day reports
    // nothing.
    base::Clock::advance(TestPlayer::kDayMs);
    EXPECT_TRUE(client.ask(GetTaskRewardRequest{.tempID = kBuyStamina}).refused) << "yesterday's has lapsed";

    client.ask(BuyPowerRequest{});
    EXPECT_EQ(client.ask(GetTaskRewardRequest{.tempID = kBuyStamina}).result, 1);
    client.ask(BuyPowerRequest{});
    EXPECT_FALSE(pushedTask(client, kBuyStamina));
    base::Clock::advance(TestPlayer::kDayMs);
    // Pushes belong to the latest request, so one is sent after the advance to receive the renewed
    // task.
    client.ask(GetAllTaskRequest{});
    EXPECT_TRUE(pushedTask(client, kBuyStamina)->status == ProgressStatus::New);
}

TEST(Tasks, ADailyTaskCountsWhatWasDoneBeforeItOpened) {
    constexpr int kSignIn = 2450;
    TestPlayer client;
    // Signs in while the task is still closed. Reaching level 10 opens it already finished, and
    // the next day it stands unfinished, since the sign-in belonged to the day before.
    client.ask(SignInRequest{});
    client.edit([](Player& player) { setLevel(player, 10); });
    EXPECT_EQ(pushedTask(client, kSignIn)->finish, 1);
    base::Clock::advance(TestPlayer::kDayMs);
    client.ask(GetAllTaskRequest{});
    EXPECT_EQ(pushedTask(client, kSignIn)->finish, 0);
}

TEST(Tasks, OnlyBattlesThatAreWonCount) {
    constexpr int kWinBattles = 1001;
    constexpr int kSweep = 1002;
    constexpr int kBattlesWon = 221;
    TestPlayer client("veteran");
    // Pairs the daily count of won battles with the lasting one of the achievement. An achievement
    // without a record yet counts as 0.
    const auto progress = [&] {
        const auto tasks = client.ask(GetAllTaskRequest{}).taskSnaps;
        // Kept in a local variable because the record found below points into it.
        const Account account = client.account();
        const AttainmentSnap* record = findBy(account.attainments, &AttainmentSnap::tempID, kBattlesWon);
        return std::pair(findBy(tasks, &TaskSnap::tempID, kWinBattles)->conditionOne,
                         record ? record->conditionOne : 0);
    };
    // Enters the stage before finishing it, as each counted battle needs its own entry. A lost
    // battle reports no stars.
    const auto finish = [&](bool isWin) {
        client.ask(EnterGuanKaRequest{.guanKaTempID = 4});
        return client.ask(GuanKaFinishRequest{.guanKaTempID = 4, .isWin = isWin, .starLevel = isWin ? 3 : 0});
    };
    for (int battle = 0; battle < 10; ++battle) EXPECT_FALSE(finish(false).refused);
    EXPECT_EQ(progress(), std::pair(0, 0));
    finish(true);
    // A victory reported without entering again must not count: both numbers stay at 1 instead of
    // reaching 2.
    client.ask(GuanKaFinishRequest{.guanKaTempID = 4, .isWin = true, .starLevel = 3});
    EXPECT_EQ(progress(), std::pair(1, 1));

    client.ask(WipeOutRequest{.guanKaTempID = 4, .times = 3});
    // Three sweeps are reported as 2 because progress stops at the target. The check after it
    // shows that sweeps do not count as battles won.
    EXPECT_EQ(pushedTask(client, kSweep)->conditionOne, 2) << "three runs, as far as the target";
    EXPECT_EQ(progress(), std::pair(1, 1));
}

TEST(Tasks, EveryGoalIsKnown) {
    TestPlayer client;
    const Account account = client.account();
    for (const char* table : {"TaskTemp", "ChengJiu"}) {
        // Runs through the whole of both tables, so a row with a goal that Goal cannot handle
        // fails here and not in play.
        for (const Row* row : DataManager::getTempData(table)) EXPECT_NO_THROW(Goal(*row).measure(account));
    }
}

TEST(Achievements, AClaimPaysOnceStrengthensTheArmyAndGrantsItsTitle) {
    constexpr int kLevel25 = 102;
    TestPlayer client;
    EXPECT_TRUE(client.ask(AttainmentRewardRequest{.tempID = kLevel25}).refused);
    client.edit([](Player& player) { setLevel(player, 25); });
    // The request gives the server occasion to push its red points, among which the claimable
    // achievement must appear.
    client.ask(RedPointRequest{});
    const auto redPoints = client.pushes<RedPointNotify>();
    EXPECT_TRUE(findBy(redPoints, &RedPointNotify::key, CommonRedPoint::Type::Achievement));
    EXPECT_TRUE(client.ask(ChoiceTitleRequest{.tempID = kLevel25}).refused) << "not claimed yet";

    EXPECT_EQ(client.ask(AttainmentRewardRequest{.tempID = kLevel25}).isSuccess, 1);
    EXPECT_EQ(client.pushes<AttainmentNotify>().at(0).attainmentSnaps.at(0).reward, 1);
    // Compares with the snapshot from login, before the claim, so the gain in hit points has to
    // come from what happened since.
    EXPECT_GT(client.account().soldiers[0].hpMax, client.snapshot.soldierSnapList[0].hpMax);
    EXPECT_TRUE(client.ask(AttainmentRewardRequest{.tempID = kLevel25}).refused);
    // Checked after the refused second claim: 20000 coins in total mean that the reward was paid
    // once.
    EXPECT_EQ(client.account().record.money, client.snapshot.player->money + 20000);
    EXPECT_EQ(client.ask(ChoiceTitleRequest{.tempID = kLevel25}).isSuccess, 1);
    // Entering again reads the title from the kept state instead of the reply just received.
    EXPECT_EQ(client.enter().titleID, kLevel25);
}

TEST(Mail, AttachmentsAreTakenOnceAndLevelsBringMore) {
    TestPlayer client;
    const std::vector<MailSnap> mails = client.ask(GetAllMailRequest{}).mailSnaps;
    // Looks for the first mail without an attachment. It must exist and not be the first of all,
    // because mails[0] serves below as the one that has something attached.
    const auto bare = std::ranges::find(mails, "", &MailSnap::mailItem);
    ASSERT_TRUE(bare != mails.begin() && bare != mails.end());
    client.ask(LookMailRequest{.mailID = bare->mailID});
    EXPECT_TRUE(client.ask(SingleExtractMailItemRequest{.mailID = bare->mailID}).refused) << "nothing is attached";
    EXPECT_FALSE(client.ask(SingleExtractMailItemRequest{.mailID = mails[0].mailID}).refused);
    EXPECT_TRUE(client.ask(SingleExtractMailItemRequest{.mailID = mails[0].mailID}).refused);
    EXPECT_EQ(client.account().record.gold, client.snapshot.player->gold + 100);

    client.edit([](Player& player) { gainExp(player, 300); });
    EXPECT_EQ(client.pushes<NewMailNotify>().at(0).snap.title, "嘉奖令");
    // One mail was looked at and another emptied, and one has just come in. With three mails at
    // first that makes 3 - 2 + 1 = 2 unread.
    EXPECT_EQ(client.pushes<UnreadMailNotify>().at(0).number, std::ssize(mails) - 1);
}

TEST(Rankings, AreSortedPlaceThePlayerAndLeadToLineUps) {
    TestPlayer client("veteran");
    const auto power = client.ask(RankRequest{.type = RankType::FightValue});
    EXPECT_TRUE(std::ranges::is_sorted(power.fightValueRankDataList, std::greater{}, &RankData::value));
    // Ranks count from 1 and the list from 0, so rank 1 is entry 0. Rank 0 means not placed, as
    // the player without money shows at the end.
    EXPECT_EQ(power.fightValueRankDataList.at(power.myRank - 1).playerID, client.credentials.roleID);
    EXPECT_EQ(client.ask(RankRequest{.type = RankType::Chengjiu}).chengjiuRankDataList.size(), 50U);

    const auto look = [&](Id id) {
        return client.ask(LookFormationRequest{.roleID = id, .fucID = 1}).formationGridSnaps;
    };
    EXPECT_TRUE(look(power.fightValueRankDataList[0].playerID).at(0).snap);
    // An unknown player yields an empty line-up, not an error.
    EXPECT_TRUE(look(Id{5}).empty());
    client.edit([](Player& player) { player.record.money = 0; });
    EXPECT_EQ(client.ask(RankRequest{.type = RankType::Money}).myRank, 0);
}

TEST(Profile, GiftCodesAvatarsAndTheBlackMarketAreChecked) {
    TestPlayer client;
    EXPECT_EQ(client.ask(CdKeyDuiHuanRequest{.key = "' OR 1=1 --"}).result, 0);
    // Blanks at the edge and upper or lower case make no difference, so SALIENT in the next line
    // is the same code, already used.
    EXPECT_EQ(client.ask(CdKeyDuiHuanRequest{.key = " salient"}).result, 1);
    EXPECT_EQ(client.ask(CdKeyDuiHuanRequest{.key = "SALIENT"}).result, 0);
    // A rejected avatar shows as an unset field in the reply.
    EXPECT_FALSE(client.ask(ChoicePlayerIconRequest{.playerIcon = "101"}).playerIcon) << "a guild's emblem";
    EXPECT_EQ(client.ask(ChoicePlayerIconRequest{.playerIcon = "7"}).playerIcon, "7");

    client.edit([](Player& player) {
        setLevel(player, 30);
        grant(player, diamonds(5000));
    });
    // Level 30 and 5000 diamonds do not suffice alone; the VIP level set next is what was still
    // lacking.
    EXPECT_TRUE(client.ask(UnLockBlackRequest{}).refused);
    client.edit([](Player& player) { player.record.vipLevel = 9; });
    EXPECT_EQ(client.ask(UnLockBlackRequest{}).isSuccess, 1);
    EXPECT_TRUE(client.ask(UnLockBlackRequest{}).refused);
    EXPECT_EQ(client.enter().unLock, 1);
}

TEST(Tasks, ALevelsGoalsAreClaimedTogetherAndOnce) {
    TestPlayer player;
    const auto levels = [&] { return player.ask(GetAttainmentAddRequest{}).attainmentAddSnaps; };
    const auto claim = [&](int level) { return player.ask(GetAttainmentRewardRequest{.level = level}); };
    EXPECT_TRUE(levels().empty());
    EXPECT_TRUE(claim(10).refused);

    TestPlayer veteran("veteran");
    const auto tasks = veteran.ask(GetAllTaskRequest{}).taskSnaps;
    // The tasks above 2800 are goals of a level. They appear in the ordinary list, but claiming
    // one singly is refused: they are paid together through GetAttainmentRewardRequest.
    const auto goal = std::ranges::find_if(tasks, [](const TaskSnap& task) { return task.tempID > 2800; });
    ASSERT_NE(goal, tasks.end());
    EXPECT_TRUE(veteran.ask(GetTaskRewardRequest{.tempID = goal->tempID}).refused);

    const int gold = veteran.account().record.gold;
    const AttainmentAddReply reply = veteran.ask(GetAttainmentRewardRequest{.level = 10});
    ASSERT_EQ(reply.attainmentAddSnaps.size(), 6u);
    EXPECT_EQ(reply.attainmentAddSnaps[0].reward, 1);
    EXPECT_GT(veteran.account().record.gold, gold);
    EXPECT_TRUE(veteran.ask(GetAttainmentRewardRequest{.level = 10}).refused);
}

}  // namespace
}  // namespace salient::server
