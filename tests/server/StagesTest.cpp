/*
 * Plays stages the way a client does: it enters one, reports the result and compares the reply
 * with the stored account. The server keeps the entry between the two requests, so a report
 * without an entry is refused, and a repeated report gets the first answer again without a second
 * payment. Other tests alter one claim of a report at a time, check what a map can yield, and
 * follow what a win sets off, such as attribute pushes and an ambush. Two battles are also
 * simulated directly, without a player.
 */
#include "server/Game/Stages.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"
#include "common/Protocol/Vip.h"
#include "server/Game/Awards.h"
#include "server/Game/Battles.h"
#include "server/Game/MapLoot.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Stamina.h"
#include "tests/server/TestPlayer.h"

namespace salient::server {
namespace {

constexpr int kBossStage = 6001;

// Fields not set here keep their defaults, so the report claims no pickups until a test adds them.
GuanKaFinishRequest win(int stageID, int stars = 3) {
    GuanKaFinishRequest request;
    request.guanKaTempID = stageID;
    request.isWin = true;
    request.starLevel = stars;
    return request;
}

// Enters first, since a report is refused without an entry. Afterwards `packets` holds only what
// answered the report, so pushes read after this call belong to the win and not to the entry.
GuanKaFinishRequest::Reply play(TestPlayer& player, const GuanKaFinishRequest& finish) {
    EXPECT_EQ(player.ask(EnterGuanKaRequest{.guanKaTempID = finish.guanKaTempID}).result, 1) << player.warning();
    return player.ask(finish);
}

TEST(Stages, AWinPaysWhatItsReportShowsAndOpensTheNextStages) {
    TestPlayer player;
    const Row& stage = *DataManager::getMapTemp(1);
    const Account before = player.account();
    const GuanKaAwardSnap report = play(player, win(1, 2)).guanKaAwardSnap.value();
    const Account after = player.account();

    EXPECT_GT(after.record.level, before.record.level);
    EXPECT_EQ(report.playerExpSnap.value().level, after.record.level);
    EXPECT_GT(after.findSoldier(after.formation[0].soldierID)->level, 1);
    EXPECT_EQ(after.record.money - before.record.money, stage.integer("addMoney"));
    // Two fixed bonuses are listed by count: one trophy, then the same coins that were added to
    // the account.
    EXPECT_EQ(report.fixBonusCounts, (std::vector{1, stage.integer("addMoney")})) << "a trophy and coins";

    ASSERT_EQ(report.guanKaRandomSnapList.size(), 3u);
    EXPECT_EQ(std::ranges::count(report.guanKaRandomSnapList, true, &GuanKaRandomSnap::isRandomTarget), 1);
    // Three cards are shown but only the one marked isRandomTarget is paid. For the other two the
    // account must hold as much as before.
    for (const GuanKaRandomSnap& card : report.guanKaRandomSnapList) {
        const Award award{Constant::TYPETAB{card.type}, card.ID, card.count};
        EXPECT_EQ(countOf(after, award) - countOf(before, award), card.isRandomTarget ? card.count : 0);
    }

    EXPECT_EQ(report.guanKaSnapList.size(), after.stages.size());
    EXPECT_GT(after.stages.size(), before.stages.size());
    // A worse win must not lower the record: 1 star after 2 leaves maxPassStar at 2.
    play(player, win(1, 1));
    EXPECT_EQ(player.account().findStage(1)->maxPassStar, 2);
}

TEST(Stages, AttemptsAndStaminaAreSpentByWinsAndAttemptsComeBackEachDay) {
    TestPlayer player("veteran");
    const Row& stage = *DataManager::getMapTemp(kBossStage);
    const int stamina = staminaOf(player.account());
    GuanKaFinishRequest finish = win(kBossStage);
    // This stage lets a report claim an escaped monster and its gold, and the values come from the
    // stage's own tables so that the claim is accepted.
    finish.runMonsterID = stage.integer("winDemand");
    finish.pickMoney = DataManager::getGuankaBoss(kBossStage)->integer("EscapeBlameGold");
    EXPECT_FALSE(play(player, finish).guanKaAwardSnap.value().runMonsterAwardIDs.empty());
    EXPECT_EQ(staminaOf(player.account()), stamina - stage.integer("decTiLi"));

    // Starts at 1 because the win above used the first attempt. With a numberLimit of 3, this loop
    // would play two more.
    for (int attempt = 1; attempt < stage.integer("numberLimit"); ++attempt) play(player, finish);
    // The entry itself is turned down once the attempts are gone, so no report follows.
    player.ask(EnterGuanKaRequest{.guanKaTempID = kBossStage});
    EXPECT_EQ(player.warning(), "今日挑战次数已用完");
    base::Clock::advance(TestPlayer::kDayMs);
    EXPECT_EQ(player.ask(EnterGuanKaRequest{.guanKaTempID = kBossStage}).result, 1);
}

TEST(Stages, ARepeatedReportIsAnsweredAsTheFirstAndPaysNothing) {
    constexpr int kMapStage = 2;
    for (const int stage : {kMapStage, kBossStage}) {
        TestPlayer player("veteran");
        const auto first = play(player, win(stage));
        const Account paid = player.account();
        // Entering the game again between the two reports shows that the remembered answer
        // outlives a new login.
        player.enter();
        EXPECT_EQ(toJson(player.ask(win(stage))), toJson(first));
        // Comparing the whole account as JSON catches a second payment in whatever field it might
        // land.
        EXPECT_EQ(toJson(player.account()), toJson(paid));
        EXPECT_TRUE(player.ask(win(stage, 2)).refused) << "another report";

        // The same report after a new entry is a new fight, so it is accepted and costs stamina
        // again.
        EXPECT_FALSE(play(player, win(stage)).refused);
        EXPECT_LT(staminaOf(player.account()), staminaOf(paid)) << "a fight of its own";
    }
}

TEST(Stages, ReportsThatCannotBeTrueAreRefused) {
    TestPlayer player;
    EXPECT_TRUE(player.ask(EnterGuanKaRequest{.guanKaTempID = kBossStage}).refused);
    EXPECT_TRUE(player.ask(win(1)).refused) << "not entered";

    using Forge = void (*)(GuanKaFinishRequest&);
    const Forge forgeries[] = {
        [](auto& request) { request.starLevel = 4; },
        [](auto& request) { request.pickMoney = 1; },
        [](auto& request) { request.pickGoodsIDs = {8001}, request.pickGoodsCounts = {1}; },
        [](auto& request) { request.pickSplitIDs = {101}; },
        [](auto& request) { request.runMonsterID = kBossStage; },
    };
    for (const Forge forge : forgeries) {
        // Each forgery starts from a fresh honest report, so the one altered field is the only
        // cause for refusal.
        GuanKaFinishRequest request = win(1);
        forge(request);
        EXPECT_TRUE(play(player, request).refused);
    }
    EXPECT_FALSE(player.account().findStage(1)->isPass);

    // Sent without entering again: the entry made for the last forgery is still open, because a
    // refused report does not use it up.
    EXPECT_FALSE(player.ask(win(1)).refused);
}

TEST(Stages, AMapGivesNoMoreThanLiesAndFallsOnIt) {
    constexpr int kMapStage = 2;  // One potion lies there, and no gold.
    TestPlayer player("veteran");
    using Forge = void (*)(GuanKaFinishRequest&);
    const Forge forgeries[] = {
        [](auto& request) { request.pickGoodsIDs = {11005}, request.pickGoodsCounts = {1}; },
        [](auto& request) { request.pickGoodsIDs = {8001}, request.pickGoodsCounts = {2}; },
        [](auto& request) { request.pickBaoXiangIDs = {1}, request.pickBaoXiangCounts = {1}; },
        [](auto& request) { request.pickSplitType = {1}, request.pickSplitIDs = {133}, request.pickSplitCounts = {1}; },
        [](auto& request) { request.pickMoney = 1; },
    };
    for (const Forge forge : forgeries) {
        GuanKaFinishRequest request = win(kMapStage);
        forge(request);
        EXPECT_TRUE(play(player, request).refused);
    }
    GuanKaFinishRequest honest = win(kMapStage);
    // The same potion as in the second forgery, but one of it instead of two, which is what lies
    // on the map.
    honest.pickGoodsIDs = {8001};
    honest.pickGoodsCounts = {1};
    EXPECT_FALSE(play(player, honest).refused);
}

TEST(Stages, OnePlaceGivesOnePickup) {
    const Award metal = goods(2101, 1);
    const Award manual = goods(2201, 1);
    const MapLoot loot("fortress");  // A manual lies there, and one random pickup may be either.
    // Two manuals are the fixed one and the random one. Metal with a manual is the random pickup
    // with the fixed one.
    EXPECT_TRUE(loot.canGive({manual, manual}) && loot.canGive({metal, manual}));
    // Three pickups exceed the two places, and two metals would need two random places.
    EXPECT_FALSE(loot.canGive({metal, manual, manual}) || loot.canGive({metal, metal}));
    EXPECT_GT(loot.mostCoins(), 0);
}

TEST(Battles, TheStrongestGeneratedPlayerBeatsTheWeakestFromEitherSide) {
    // The fixed seed makes both battles run the same way each time.
    base::Random random(3);
    const BattleSide strong = battleSideOf(otherPlayers().front());
    const BattleSide weak = battleSideOf(otherPlayers().back());
    EXPECT_EQ(simulateBattle(strong, weak, diceOf(random)).winner, Side::Left);
    // With the sides swapped the winner must swap too, so strength decides and not the place.
    EXPECT_EQ(simulateBattle(weak, strong, diceOf(random)).winner, Side::Right);
}

TEST(Stages, AWinTellsEachTroopsGainAcrossItsLevelUp) {
    TestPlayer player;
    play(player, win(1));
    auto pushes = player.pushes<AttributeChangeNotify>();
    // The id is read once, in the capture, and the pushes of other troops are dropped.
    std::erase_if(pushes, [id = player.account().formation[0].soldierID](auto& push) { return push.soldierID != id; });

    ASSERT_EQ(pushes.size(), 2u);
    // The level-up is pushed first, from level 1, and the experience second. The second push
    // carries the whole gain, not just what is left in the bar after the level-up.
    EXPECT_TRUE(pushes[0].xhpType == Attribute::Level && pushes[0].src == 1 && pushes[0].tar > 1);
    EXPECT_EQ(pushes[1].add, DataManager::getMapTemp(1)->integer("addSoldierExp"));
}

TEST(Stages, SharingAWinHasACoolDown) {
    TestPlayer player("veteran");
    EXPECT_EQ(player.ask(VipShareRequest{}).result, 1);
    base::Clock::advance(100'000);
    EXPECT_NE(player.ask(VipShareRequest{}).result, 1);
    // 100 seconds after sharing, 500 are left, which makes a cool-down of 600 seconds.
    EXPECT_EQ(play(player, win(1)).guanKaAwardSnap.value().shareTime, 500);
}

TEST(Stages, AnAmbushFollowsTheEighthWinAndPaysIfItIsBeatenOff) {
    TestPlayer player("veteran");
    // Wins one to seven must bring no ambush. The count goes by wins, so the same stage can be
    // repeated.
    for (int wins = 1; wins < 8; ++wins) EXPECT_FALSE(play(player, win(1)).guanKaAwardSnap.value().fuckVsSnap);
    const Award crate = goods(8302, 1);
    const int crates = countOf(player.account(), crate);
    const FuckVsSnap ambush = play(player, win(1)).guanKaAwardSnap.value().fuckVsSnap.value();

    EXPECT_FALSE(ambush.vobj.value().orders.empty());
    // The outcome of the ambush is not fixed here, so the expected crate follows from isWin: one
    // crate if it was beaten off, otherwise id 0 and no gain.
    EXPECT_EQ(ambush.baoXiangTempID, ambush.isWin ? crate.id : 0);
    EXPECT_EQ(countOf(player.account(), crate) - crates, ambush.isWin ? 1 : 0);
}

}  // namespace
}  // namespace salient::server
