/*
 * Drives a player through the campaign and checks what the server answers, pushes and stores:
 * which stages open, what sweeps, chests, taxes and map events cost and pay, and what a repeated
 * request does. Accounts are mostly prepared by editing the role directly, while the step under
 * test goes through a request. The clock is moved by hand where a wait matters. The simulated
 * battles draw on a random source with a fixed seed, so that their dice repeat from run to run.
 */
#include <algorithm>

#include "base/Clock.h"
#include "common/Data/Campaign.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Vip.h"
#include "common/Rules/StageArmy.h"
#include "server/Game/Awards.h"
#include "server/Game/Battles.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Stages.h"
#include "server/Game/Stamina.h"
#include "server/Game/Training.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kEliteStage = 601;
constexpr int kBossStage = 6001;

// Passes the stages without a battle. It starts from 1 at each call, so a later call goes over the
// earlier stages again with its own star count.
void passUpTo(TestPlayer& player, int last, int stars) {
    player.edit([=](Player& role) {
        for (int id = 1; id <= last; ++id) passStage(role, id, stars);
    });
}

WipeOutRequest::Reply sweep(TestPlayer& player, int stageID, int times) {
    return player.ask(WipeOutRequest{.guanKaTempID = stageID, .times = times});
}

// Says yes to an event on stage 3, where the event test puts its markers. The field battle is
// accepted with an empty eID, while an encounter has to name the one that was revealed.
EventRequest accept(MapEvent event, std::string eID = "") {
    return {
        .guanKaTempID = 3, .event = static_cast<Byte>(event), .isSelected = true, .isP = false, .name = "", .eID = eID};
}

TEST(Campaign, ChaptersOpenInOrderAndTheEliteOneWithEveryStar) {
    TestPlayer player;
    player.edit([](Player& role) { setLevel(role, 40); });
    passUpTo(player, 11, 3);
    EXPECT_FALSE(player.account().findStage(kBossStage));
    passUpTo(player, 35, 3);
    // Stage 36 gets only two stars here, so stage 37 opens while the elite stage goes on waiting
    // for the third.
    passUpTo(player, 36, 2);
    EXPECT_TRUE(player.account().findStage(kBossStage));
    EXPECT_TRUE(player.account().findStage(37));
    EXPECT_FALSE(player.account().findStage(kEliteStage));
    passUpTo(player, 36, 3);
    EXPECT_EQ(player.account().stages.size(), 39u) << "the 37 normal stages, the boss and the first elite stage";
}

TEST(Campaign, AStageWaitsForThePlayersLevel) {
    TestPlayer player;
    passUpTo(player, 7, 3);
    const int level = DataManager::getMapTemp(8)->integer("levelLimit");
    while (player.account().record.level < level) {
        EXPECT_TRUE(player.ask(EnterGuanKaRequest{.guanKaTempID = 8}).refused);
        // Grants what the next level asks for, so the level climbs in steps and stage 8 is tried
        // at each one that is too low.
        player.edit([](Player& role) { gainExp(role, role.record.expOfUpgrade); });
    }
    // One push is expected in all, however many levels the climb took.
    EXPECT_EQ(player.pushes<GuanKaChangeNotify>().size(), 1u);
    EXPECT_EQ(player.ask(EnterGuanKaRequest{.guanKaTempID = 8}).result, 1);
}

TEST(Campaign, TheFirstChapterCanBeWonWithWhatANewPlayerIsGiven) {
    TestPlayer player("rookie");
    base::Random random(1);
    for (int id = 1; id <= 12; ++id) {
        const Row& stage = *DataManager::getMapTemp(id);
        if (isBattleWithoutMap(stage.integer("mapType"))) {
            // Stages of this kind are decided by a simulated battle, which the starting troops
            // have to win. The win is reported below for the other kind too, because the next
            // stage opens only after it.
            const BattleSide enemy = stageSide(stage.integer("winDemand"), diceOf(random));
            EXPECT_EQ(simulateBattle(battleSideOf(player.account()), enemy, diceOf(random)).winner, Side::Left) << id;
        }
        ASSERT_EQ(player.ask(EnterGuanKaRequest{.guanKaTempID = id}).result, 1) << id << player.warning();
        player.ask(GuanKaFinishRequest{.guanKaTempID = id, .isWin = true, .starLevel = 3});
    }
}

TEST(Campaign, BattlesAreWonAtTheirLevelAndLostWellBelowIt) {
    TestPlayer player;
    base::Random random(1);
    const auto winRate = [&](int levelsAbove) {
        int battles = 0;
        int wins = 0;
        for (const Row* stage : DataManager::getTempData("GuanKaTemp")) {
            if (!isBattleWithoutMap(stage->integer("mapType"))) continue;
            for (const Account& army : otherPlayers()) {
                // A stage with a levelLimit of 30 and levelsAbove of -10 is fought by the armies
                // of level 20.
                if (army.record.level != stage->integer("levelLimit") + levelsAbove) continue;
                const BattleSide enemy = stageSide(stage->integer("winDemand"), diceOf(random));
                wins += simulateBattle(battleSideOf(army), enemy, diceOf(random)).winner == Side::Left;
                ++battles;
            }
        }
        // If no army had the wanted level, this would be 0.0 / 0, which is not a number. Both
        // comparisons below would then fail, so the test cannot pass without battles.
        return static_cast<double>(wins) / battles;
    };
    EXPECT_GT(winRate(0), 0.75);
    EXPECT_LT(winRate(-10), 0.5);
}

TEST(Campaign, SweepsAreAllOrNothingAndCoolDown) {
    TestPlayer player("veteran");
    const Award ticket = goods(Campaign::kSweepTicket, 1);
    const int tickets = countOf(player.account(), ticket);
    EXPECT_TRUE(sweep(player, 42, 1).refused) << "not passed";
    EXPECT_TRUE(sweep(player, 4, 2).refused);

    // The three runs also start the cool-down that turns away the next sweep, even though it asks
    // for a single run.
    EXPECT_EQ(sweep(player, 4, 3).guanKaAwardSnapList.size(), 3u);
    sweep(player, 4, 1);
    EXPECT_EQ(player.warning(), "扫荡冷却中，还需30秒");
    // The price follows from the time left, so it is worked out before the cool-down is cleared,
    // and the gold is read before it is spent.
    const int price = Campaign::sweepCoolDownPrice(player.ask(WipeOutTimeRequest{}).leftTime);
    const int gold = player.account().record.gold;
    EXPECT_EQ(player.ask(VipFunRequest{.funID = VipFunction::ClearSweepCoolDown, .number = 0}).result, 1);
    EXPECT_EQ(price, 2);
    EXPECT_EQ(player.account().record.gold, gold - price);

    EXPECT_FALSE(sweep(player, 4, 1).refused);
    base::Clock::advance(TestPlayer::kHourMs);
    // Three runs and one make four, and two are left, so the day holds six. A sweep of three is
    // refused as a whole instead of being cut to two, which is why the tickets below are down by
    // four.
    sweep(player, 4, 3);
    EXPECT_EQ(player.warning(), "今日只剩2次挑战机会");
    EXPECT_EQ(countOf(player.account(), ticket), tickets - 4);

    EXPECT_EQ(player.ask(BuyResetTimesRequest{.guanKaTempID = 4}).usedVipResetTimes, 1);
    EXPECT_TRUE(player.ask(BuyResetTimesRequest{.guanKaTempID = 4}).refused) << "nothing to reset";
    EXPECT_FALSE(sweep(player, 4, 3).refused);
}

TEST(Campaign, BonusesAddUpAndRunOut) {
    TestPlayer player("veteran");
    const UseGoodsRequest use{.slotNum = -1, .goodsTempID = 8101, .soldierID = Id{}, .leaderID = Id{}, .number = 1};
    player.ask(use);
    player.ask(use);
    EXPECT_EQ(player.pushes<BuffNotify>().at(0).buffRemainTime, 3600);

    const int coins = DataManager::getMapTemp(1)->integer("addMoney");
    // Two uses add half in total: if addMoney is 100, the sweep brings 100 * 3 / 2 = 150. An hour
    // later it brings the bare 100 again.
    EXPECT_EQ(sweep(player, 1, 1).guanKaAwardSnapList.at(0).fixBonusCounts.back(), coins * 3 / 2);
    base::Clock::advance(TestPlayer::kHourMs);
    EXPECT_EQ(sweep(player, 1, 1).guanKaAwardSnapList.at(0).fixBonusCounts.back(), coins);
}

TEST(Campaign, ABossTakesATicket) {
    TestPlayer player("veteran");
    player.edit([](Player& role) {
        // Leaves exactly one ticket: of 5 it takes 5 - 1 = 4.
        take(role, goods(Campaign::kBossTicket, countOf(role, goods(Campaign::kBossTicket, 1)) - 1));
    });
    EXPECT_FALSE(player.ask(EnterGuanKaRequest{.guanKaTempID = kBossStage}).refused);
    player.ask(GuanKaFinishRequest{.guanKaTempID = kBossStage, .isWin = true, .starLevel = 3});
    player.ask(EnterGuanKaRequest{.guanKaTempID = kBossStage});
    EXPECT_EQ(player.warning(), "首领挑战券不足");
}

TEST(Campaign, AChestNeedsItsStarsAndOpensOnce) {
    TestPlayer player;
    // Six stages with two stars each make the 12 stars that the claims below rely on.
    passUpTo(player, 6, 2);
    const auto claim = [&](int stars) {
        return player.ask(StarsAwardRequest{.chapterID = 1, .diff = 1, .star = stars});
    };
    // 24 is more than was earned; 11 is within reach, but no chest stands at that number.
    for (int stars : {24, 11}) EXPECT_TRUE(claim(stars).refused) << stars;
    EXPECT_EQ(claim(12).result, 1);
    EXPECT_TRUE(claim(12).refused);
    EXPECT_EQ(player.ask(StarAwardStatusRequest{.chapterID = 1, .diff = 1}).starsAwardSnap.size(), 1u);
    EXPECT_TRUE(player.ask(StarAwardStatusRequest{.chapterID = 2, .diff = 1}).starsAwardSnap.empty());
    EXPECT_TRUE(player.ask(StarsAwardRequest{.chapterID = 1, .diff = 2, .star = 12}).refused) << "one set of chests";
    // A smaller chest can still be opened after a larger one.
    EXPECT_EQ(claim(6).result, 1);
}

TEST(Campaign, ATaxNeedsAPassedStageAndAWholeInterval) {
    TestPlayer player;
    passUpTo(player, 2, 3);
    const auto collect = [&](int stageID) { return player.ask(GuanKaTaxRequest{.guanKaTempID = stageID}); };
    // Stage 1 is passed and still refused, so a pass alone does not make a stage pay. Stages 3 and
    // 4 are not passed yet.
    for (int stageID : {1, 3, 4}) EXPECT_TRUE(collect(stageID).refused) << stageID;

    passUpTo(player, 6, 3);
    const int before = player.account().record.money;
    const GuanKaTaxRequest::Reply first = collect(3);
    EXPECT_GT(first.money, 0);
    EXPECT_EQ(player.account().record.money, before + first.money);
    ASSERT_EQ(first.guanKaSnapList.size(), 1u);
    EXPECT_EQ(first.guanKaSnapList[0].lastReceiveTime, base::Clock::now());
    EXPECT_FALSE(collect(6).refused) << "each stage has its own time";

    // One second short of two hours is too early. Ten more hours bring the wait close to twelve,
    // yet the payment equals the first one.
    base::Clock::advance(2 * TestPlayer::kHourMs - 1000);
    EXPECT_TRUE(collect(3).refused);
    base::Clock::advance(10 * TestPlayer::kHourMs);
    EXPECT_EQ(collect(3).money, first.money);
    EXPECT_TRUE(collect(3).refused) << "nothing piles up";
}

TEST(Campaign, WinsLeaveAFewMarkersAndNeverTwoOnAStage) {
    TestPlayer player("veteran");
    player.edit([](Player& role) {
        gainStamina(role, 1000);
        // The wins go round stages 1 to 10, ten on each.
        for (int win = 0; win < 100; ++win) rewardStage(role, *DataManager::getMapTemp(1 + win % 10));
    });
    int markers = 0;
    for (const GuanKaSnap& stage : player.account().stages) {
        const int here = stage.goldTan + stage.silverTan + stage.redTan;
        EXPECT_LE(here, stage.guanKaTempID <= 2 ? 0 : 1);
        markers += here;
    }
    EXPECT_EQ(markers, 4);
}

TEST(Campaign, AnEventIsAnsweredOnceAndAsItWasRevealed) {
    TestPlayer player("veteran");
    // A marker on the stage is what the requests below reveal and answer. Asking twice has to show
    // the same event, or a player could ask until he liked it.
    player.edit([](Player& role) { role.findStage(3)->goldTan = 1; });
    const auto met = player.ask(UnknowEventRequest{.guanKaTempID = 3});
    EXPECT_EQ(player.ask(UnknowEventRequest{.guanKaTempID = 3}).eID, met.eID);
    EXPECT_TRUE(player.ask(accept(MapEvent::Investigation)).refused);
    EXPECT_TRUE(player.ask(accept(MapEvent::Encounter, "7")).refused);

    // The encounter is fought within this answer: it carries the battle, and awards come with a
    // win only. Its marker is used up, so the same answer is refused afterwards.
    const auto fought = player.ask(accept(MapEvent::Encounter, met.eID));
    EXPECT_TRUE(fought.fuckVsSnap.value().vobj);
    EXPECT_EQ(fought.awardTypes.empty(), !fought.fuckVsSnap->isWin);
    EXPECT_TRUE(player.ask(accept(MapEvent::Encounter, met.eID)).refused);

    const RunEventRequest report{.guanKaTempID = 3, .isWin = true, .starLevel = 2, .pickMoney = 100};
    EXPECT_TRUE(player.ask(report).refused) << "not accepted";
    player.edit([](Player& role) { role.findStage(3)->silverTan = 1; });
    // A field battle is settled in two steps, acceptance and report. Accepting may be repeated in
    // between, and the report is what pays.
    EXPECT_EQ(player.ask(accept(MapEvent::FieldBattle)).res, 1);
    EXPECT_EQ(player.ask(accept(MapEvent::FieldBattle)).res, 1) << "the first answer may have been lost";
    EXPECT_EQ(player.ask(report).awardTypes.size(), Campaign::fieldBattleAwards(2).size() + 1)
        << "and what was collected";
    // The whole account is compared as text, so a second payment of whatever kind would show.
    const Account paid = player.account();
    player.ask(report);
    EXPECT_EQ(toJson(player.account()), toJson(paid)) << "paid twice";
}

}  // namespace
}  // namespace salient::server
