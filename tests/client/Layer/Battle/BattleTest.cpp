#include <gtest/gtest.h>

#include "base/Error.h"
#include "client/Com/EventHelper.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerState.h"
#include "client/Global/RunState.h"
#include "client/Global/Troops.h"
#include "client/Layer/Battle/BossBars.h"
#include "client/Layer/Battle/Deployment.h"
#include "client/Layer/Battle/RoundLoop.h"
#include "client/Layer/Battle/SimulatedBattle.h"
#include "common/Rules/RecordWriter.h"
#include "tools/drive/Battles.h"

namespace salient {
namespace {

using namespace drive;
using enum Slot;
using Constant::FightMode;

constexpr int kInfantry = 101;
constexpr int kTank = 131;
constexpr int kRunaway = 531100;
constexpr int kBoss = 6001;
constexpr int kAirStrike = 20025;
constexpr int kConvergeFire = 20031;

UnitSpec troop(int id, int level = 20) {
    return {.id = id, .level = level, .jieduan = 1};
}

BattleSide sideOf(std::initializer_list<std::pair<Slot, UnitSpec>> units) {
    BattleSide side{.name = "测试", .commander = 120};
    for (const auto& [slot, unit] : units) side.army[slot] = unit;
    return side;
}

class Battle : public testing::Test {
protected:
    Battle() { driver.login("veteran", Driver::Landing::Backdrop); }

    FightLayer& open(FightArgs args, float speed = 3) {
        FightLayer& battle = openBattle(driver, std::move(args));
        Director::get().scheduler().setTimeScale(speed);
        return battle;
    }

    /// A record of one tank against one, with the given orders.
    static VObj duel(std::vector<VOrder> orders) {
        const BattleSide side = sideOf({{s1, troop(kTank)}});
        VObj record = simulateBattle(side, side, rulesDice()).record;
        record.orders = std::move(orders);
        return record;
    }

    /// A strong army against the boss, whose s7 is replaced by a runaway that stays for so many rounds.
    FightLayer& openWithRunaway(int rounds, BattleUnit** runaway) {
        FightArgs args = simulationOf(sideOf({{s1, troop(kTank, 90)}}), {});
        FightLayer& battle = open({.bossID = kBoss, .isOnMap = true, .playCard = args.playCard});
        BattleHalf& enemies = battle.field().half(Side::Right);
        for (BattleUnit* unit : enemies.army()) unit->removeFromParent();
        RoleArgs role;
        role.id = kRunaway;
        role.isMonster = role.isTaopao = true;
        role.taopaoRound = rounds;
        role.dropItem = Award{};
        *runaway = &enemies.enlist(role, s7);
        return battle;
    }

    Driver driver;
};

TEST_F(Battle, ArgumentsThatLackWhatTheirModeNeedsMakeNoScene) {
    const std::pair<FightArgs, std::string> cases[] = {
        {{.bossID = kBoss}, "玩家卡牌数据不能为空"},
        {{.playCard = PlayCard{}}, "关卡BossID不能为空"},
        {{.mode = FightMode::WUXIAN, .playCard = PlayCard{}}, "rightCard参数不能为空"},
        {{.isrecord = true}, "战斗记录json不能为空"},
    };
    for (const auto& [args, message] : cases) {
        try {
            FightLayer::scene(args);
            ADD_FAILURE() << message;
        } catch (const base::Error& error) {
            EXPECT_EQ(error.what(), message);
        }
    }
}

TEST_F(Battle, EachKindBeginsItsOwnModeWhateverWasPlayedBefore) {
    const VObj record = duel({});
    const PlayCard army = Tool::createPlayerCard();
    const std::tuple<FightArgs, ResultMode, int> cases[] = {
        {{.bossID = kBoss, .guankaID = 1, .playCard = army}, ResultMode::Stage, 1},
        {{.bossID = kBoss, .copyID = 7, .playCard = army}, ResultMode::DailyCopy, 7},
        {{.mode = FightMode::WUXIAN, .playCard = army, .rightCard = {{{s1, troop(kTank)}}}}, ResultMode::Endless, 9001},
        {{.mode = FightMode::ROBRESOURCE, .isrecord = true, .recordjson = record}, ResultMode::Stage, 9001},
        {{.mode = FightMode::JINGJICHANG, .isrecord = true, .recordjson = record}, ResultMode::Replay, 9001},
        {{.isOnMap = true, .isrecord = true, .recordjson = record}, ResultMode::Battlefield, 9001},
    };
    for (const auto& [args, mode, played] : cases) {
        runState.begin(MapType::TacticalMap, ResultMode::Battlefield, 9001);
        runState.NEED_RETURN_MAP = true;
        FightLayer::scene(args);
        EXPECT_EQ(runState.DAILYCOPY(), mode);
        EXPECT_EQ(runState.PLAY_MAPID, played);
        EXPECT_EQ(runState.NEED_RETURN_MAP, args.isOnMap);
        EXPECT_EQ(runState.GAME_LAST_MAP.has_value(), args.isOnMap);
    }
}

TEST_F(Battle, DraggedUnitsSwapOrMoveAndDeadCardsKeepAPlaceInTheLineUp) {
    const auto card = [](int id, int hp, bool isEm = false) {
        return ArmyUnit{.id = kTank, .level = 1, .jieduan = 1, .hp = hp, .soldierID = Id{id}, .isEm = isEm};
    };
    const PlayCard cards{{s1, card(11, 100)}, {s2, card(12, 100)}, {s3, card(13, 0)}, {s4, card(14, 100, true)}};
    FightLayer& battle = open({.bossID = kBoss, .playCard = cards});
    driver.expect("s1");
    const BattleHalf& own = battle.field().half(Side::Left);
    // A tap that slips, here into the next slot's area, is no drag.
    const Vec2 unit = own.at(s2)->worldPosition() + Vec2{0, 30};
    driver.drag(unit, unit + Vec2{15, 15}, 0.1);
    EXPECT_EQ(lineUpOf(own, cards), (std::vector{Id{11}, Id{12}, Id{13}, Id{}, Id{}, Id{}, Id{}, Id{}, Id{}}));

    driver.run("wait 0.5\ndrag a1 a2 0.5\nwait 0.3\ndrag a1 s9 0.5\nwait 0.3");
    EXPECT_EQ(lineUpOf(own, cards), (std::vector{Id{13}, Id{11}, Id{}, Id{}, Id{}, Id{}, Id{}, Id{}, Id{12}}));
    EXPECT_EQ(own.at(s9)->z(), 1009);
    EXPECT_EQ(own.at(s9)->position(), own.GetArmyPos(s9) - Vec2(0, 20));
}

TEST_F(Battle, TheRoundLimitLosesAStandOffButNotAVictoryInTheLastRound) {
    UnitSpec wall = troop(kTank);
    wall.property = MainStats{.hpMax = 1e9};
    for (const auto& [enemy, winner] : {std::pair{wall, Side::Right}, std::pair{troop(kInfantry, 1), Side::Left}}) {
        FightLayer& battle = open(simulationOf(sideOf({{s1, troop(kTank, 90)}}), sideOf({{s1, enemy}})));
        for (BattleUnit* unit : battle.field().units()) unit->combat().isSureShot = true;
        driver.expect("s1");
        std::vector<Verdict> verdicts;
        battle
            .emplace<RoundLoop>(battle.field(), battle.hud(), RoundLoop::Rules{.maxRound = 1},
                                [&](const Verdict& verdict) { verdicts.push_back(verdict); })
            ->RoundStart();
        driver.wait(5);
        ASSERT_EQ(verdicts.size(), 1);
        EXPECT_EQ(verdicts[0].winner, winner);
        EXPECT_EQ(verdicts[0].byRoundLimit, winner == Side::Right);
        EXPECT_EQ(runState.GAME_PLAY_ROUND, 1);
    }
}

TEST_F(Battle, AnEndlessBattleGivesAStarEachForWinningForSpeedAndForNoLosses) {
    const BattleSide strong = sideOf({{s1, troop(kTank, 90)}});
    const BattleSide weak = sideOf({{s1, troop(kInfantry, 1)}});
    for (const bool wins : {true, false}) {
        auto& battle =
            dynamic_cast<SimulatedBattle&>(open(wins ? simulationOf(strong, weak) : simulationOf(weak, strong)));
        startBattle(driver);
        ASSERT_EQ(playToResult(driver, battle), outcomeOf(wins));
        EXPECT_EQ(battle.CheckWuXianStar(wins), wins ? 3 : 1);
        EXPECT_EQ(battle.hud().fightStar().curStar(), wins ? 3 : 2) << "what a win would have brought";
    }
}

TEST_F(Battle, TroopsBeginAnEndlessFloorWithTheHitPointsThatTheirBonusGives) {
    constexpr int kBonus = 500;
    FightArgs args = simulationOf({}, sideOf({{s1, troop(kInfantry)}}));
    args.wuxianInfo = WuxianInfo{.snap = {.hp = kBonus}};
    const PlayCard army = Tool::createPlayerCardFormation(MainStats{.hpMax = kBonus});
    args.playCard = army;
    FightLayer& battle = open(std::move(args));
    for (const BattleUnit* unit : battle.field().half(Side::Left).army()) {
        EXPECT_EQ(unit->getHP(), unit->combat().maxhp);
        EXPECT_GT(unit->getHP(), army.at(unit->slot()).soldierSnap->hpMax + kBonus / 2);
    }
}

TEST_F(Battle, WhatTheCommanderWearsStrengthensTheTroops) {
    constexpr int kFieldGlasses = 30205;
    constexpr int kHitPoints = 250;
    const auto hitPoints = [this] {
        FightArgs args = simulationOf({}, sideOf({{s1, troop(kInfantry)}}));
        args.playCard = Tool::createPlayerCardFormation();
        return open(std::move(args)).field().half(Side::Left).army().front()->getHP();
    };
    const double bare = hitPoints();
    storedOwnedCommander(PlayerInfo::state.currentLeader->leaderID)->equipSnapList = {
        {.snap = GoodsSnap{.goodsTempID = kFieldGlasses, .level = 1}}};
    EXPECT_EQ(hitPoints(), bare + kHitPoints);
}

TEST_F(Battle, AStunnedUnitEarnsNoPointsAndASkillComesWhenItsGaugeIsFull) {
    UnitSpec wall = troop(kTank);
    wall.property = MainStats{.hpMax = 1e9};
    FightLayer& battle = open(simulationOf(sideOf({{s1, troop(kInfantry)}}), sideOf({{s1, wall}})));
    BattleUnit& own = *battle.getArmyByPos(s1, Side::Left);
    BattleUnit& enemy = *battle.getArmyByPos(s1, Side::Right);
    enemy.combat().buff.addBuff(EffectTemplate::load(EffectId::kStun), 99, 1);
    startBattle(driver);

    const int coolDown = own.s().coolDownRoundTotal;
    for (int turn = 1; turn <= coolDown + 1; ++turn) {
        driver.waitUntil([&] { return battle.hud().skillBar().points() == 2 * turn; }, "the next turn");
        EXPECT_EQ(own.getSkillCD(), turn % (coolDown + 1));
        EXPECT_EQ(runState.GAME_PLAY_ROUND, turn);
    }
    EXPECT_EQ(enemy.getSkillCD(), 0);
}

TEST_F(Battle, ARunawayDropsItsItemOnlyWhenItIsKilledInTime) {
    for (const bool isKilled : {false, true}) {
        BattleUnit* runaway = nullptr;
        FightLayer& battle = openWithRunaway(1, &runaway);
        // The round loop has not wired this latecomer up, so it must not act.
        runaway->combat().buff.addBuff(EffectTemplate::load(EffectId::kStun), 99, 1);
        runaway->setMaxHP(isKilled ? 1 : 1e9);
        runaway->setHP(1e9);
        battle.getArmyByPos(s1, Side::Left)->combat().isSureShot = true;
        startBattle(driver);
        EXPECT_EQ(playToResult(driver, battle), FightOutcome::Won);
        EXPECT_EQ(runState.G_FIGHT_TAOPAO_ID, isKilled ? kBoss : 0);
    }
    runState.begin(MapType::TacticalMap, ResultMode::Stage, 1);
    EXPECT_EQ(runState.G_FIGHT_TAOPAO_ID, 0) << "the next stage must not claim it";
}

TEST_F(Battle, ARetryForgetsTheDropOfTheAttemptBefore) {
    const Ref<FightLayer> first = &open({.bossID = kBoss, .guankaID = 1, .playCard = Tool::createPlayerCard()});
    startBattle(driver);
    playToResult(driver, *first);
    runState.G_FIGHT_TAOPAO_ID = kBoss;
    EventHelper::sendEvent(Constant::Event::NET_RESTART_FIGHT);
    driver.waitUntil([&] { return !first; }, "the new attempt");
    EXPECT_EQ(runState.G_FIGHT_TAOPAO_ID, 0);
}

TEST_F(Battle, ATapHurriesTheCombinationsButEachStillGivesItsBonusOnce) {
    BattleSide army;
    const int troops[] = {101, 131, 161, 201, 231, 261, 331, 361, 461};
    for (const Slot slot : kSlots) army.army[slot].emplace(troop(troops[serialOf(slot) - 1])).star = 3;

    struct Show {
        std::uint64_t frames = 0;
        std::vector<double> bonuses;
    };
    const auto play = [&](bool hurries) {
        FightLayer& battle = open(simulationOf(army, sideOf({{s1, troop(kTank)}})));
        startBattle(driver);
        driver.expect("GroupSkillShow>Node");
        const std::uint64_t start = Director::get().frame();
        if (hurries) driver.run("tap 480,320\ntap 480,320");
        driver.waitUntil([&] { return battle.hud().skillBar().points() > 0; }, "the first turn");
        Show show{.frames = Director::get().frame() - start};
        for (const BattleUnit* unit : battle.field().half(Side::Left).army()) {
            show.bonuses.push_back(unit->combat().groupSkillAddition.physicAttack);
        }
        EXPECT_EQ(battle.hud().skillBar().points(), kCommandPointsPerAction) << "the rounds start once";
        return show;
    };
    const Show whole = play(false);
    const Show hurried = play(true);
    EXPECT_EQ(std::ranges::count(whole.bonuses, 0.0), 0);
    EXPECT_EQ(hurried.bonuses, whole.bonuses);
    EXPECT_LT(hurried.frames, whole.frames / 2);
}

TEST_F(Battle, BossBarsDrainInTurnAndSurviveAnyBloodNumber) {
    FightLayer& battle = open({.bossID = kBoss, .playCard = Tool::createPlayerCard()});
    BattleUnit& boss = *battle.getArmyByPos(s5, Side::Right);
    Node& frame = *battle.find("bossContainer/bg");
    const auto drainedBars = [&](int bloodNumber, double maxhp, double hp) {
        boss.setMaxHP(maxhp);
        boss.setHP(maxhp);
        auto* bars = frame.emplace<BossBars>(frame, boss, bloodNumber);
        boss.setHP(hp);
        bars->refresh();
        driver.wait(0.5);
        std::vector<float> percents;
        for (const auto* bar : bars->bars()) percents.push_back(bar->percent());
        return percents;
    };
    EXPECT_EQ(drainedBars(3, 600, 100), (std::vector<float>{0, 0, 50}));
    EXPECT_EQ(drainedBars(0, 600, 150), (std::vector<float>{25}));
    EXPECT_EQ(drainedBars(5, 2, 1), (std::vector<float>{0, 100}));
}

TEST_F(Battle, TheSkillBarLightsWhatThePointsPayForAndItsMarkerSkipsLockedSkills) {
    VObj record = duel({});
    record.left.sk = "20025|1,20031|0,20037|1";
    CommanderSkillBar& bar = open(playbackOf(record)).hud().skillBar();
    const auto isLit = [&](std::size_t slot) { return bar.litButton(slot).parent()->isVisible(); };

    while (bar.points() < 20) bar.gainPoints();
    EXPECT_FALSE(isLit(0));
    driver.wait(0.05);
    EXPECT_TRUE(isLit(0));
    for (int action = 0; action < 60; ++action) bar.gainPoints();
    EXPECT_EQ(bar.points(), kMaxCommandPoints);
    EXPECT_FALSE(isLit(1));

    bar.pay(kAirStrike);
    EXPECT_EQ(bar.skillReadyIndex(), 2);
    bar.pay(20037);
    EXPECT_EQ(bar.skillReadyIndex(), 0);
    bar.pay(kAirStrike);
    EXPECT_EQ(bar.points(), 20);
    EXPECT_FALSE(isLit(2));
}

TEST_F(Battle, ARecordWithConvergenceFireEndsWithItsFinalHitPoints) {
    BattleSide left = sideOf({{s1, troop(kTank)}, {s2, troop(kInfantry)}, {s5, troop(kInfantry)}});
    BattleSide right = sideOf({{s1, troop(kTank)}, {s4, troop(kTank)}, {s5, troop(kInfantry)}});
    left.skills = right.skills = {{kConvergeFire, true}};
    const BattleResult result = simulateBattle(left, right, rulesDice());
    for (const char* commander : {"a", "b"}) {
        ASSERT_TRUE(std::ranges::any_of(
            result.record.orders, [&](const VOrder& order) { return order.data4 && order.data4->from == commander; }));
    }
    FightLayer& battle = open(playbackOf(result.record));
    EXPECT_EQ(playToResult(driver, battle), outcomeOf(result.winner == Side::Left));
    requireFinalHp(battle, result);
}

TEST_F(Battle, ABuffTickTicksEveryEntryAndKillsOnlyThoseItSays) {
    RecordWriter writer;
    std::vector<VOrder> orders = writer.end(Side::Left);
    const std::vector<VEffect> burn{{EffectId::kDamageOverTime, "10"}};
    orders.insert(orders.begin(), {.type = VOrderType::BuffTick, .data3 = VValue3{{{"a1", burn}, {"b1", burn, true}}}});
    const VObj record = duel(orders);
    FightLayer& battle = open(playbackOf(record));
    playToResult(driver, battle);
    EXPECT_EQ(battle.field().half(Side::Left).totalHP(), record.left.army.s1->hp - 10);
    EXPECT_TRUE(battle.field().half(Side::Right).isBeaten());
}

TEST_F(Battle, ABrokenRecordIsReportedAndStillReachesItsResult) {
    const Place own{Side::Left, s1};
    RecordWriter writer;
    writer.attack({Side::Left, s9}, 0, {{"b1", {{0, "5"}}}});
    writer.attack(own, 0, {{"b7", {{0, "5"}}}});
    writer.attack(own, 0, {});
    writer.attack(own, 0, {{"b1", {{98765, "5"}, {0, "7"}}}});
    writer.commanderSkill(Side::Left, 1, 2, Side::Right, {{"b1", {{0, "5"}}}});
    writer.convergeFire(Side::Right, 1, 2, {"a4", {{-99, "5"}}});
    std::vector<VOrder> orders = writer.end(Side::Left);
    orders.back() = {.type = VOrderType::Attack};
    orders.push_back({.type = static_cast<VOrderType>(7)});
    VObj record = duel(orders);
    record.right.army.s2 = VSoldier{.id = 424242, .hp = 1, .maxhp = 1};

    const base::QuietReports quiet;
    EXPECT_THROW(open(playbackOf(record)), base::Error) << "the unknown unit is reported";
    driver.tolerate("*");
    FightLayer& battle = open(playbackOf(record));
    EXPECT_EQ(playToResult(driver, battle), FightOutcome::Unknown);
    EXPECT_EQ(battle.field().half(Side::Right).totalHP(), record.right.army.s1->hp - 7);
}

TEST_F(Battle, LeavingABattleOverAMapGivesUpTheMapToo) {
    guideState.HELP_INDEXT = 99;
    Director::get().pushScene(
        FightLayer::scene({.bossID = 1, .guankaID = 1, .isOnMap = true, .playCard = Tool::createPlayerCard()}));
    startBattle(driver);
    driver.run("expect roundLabel\nuntil TipsWindow tap backContainer>bgBtn\ntap 确定\ngone SimulatedBattle");
    EXPECT_FALSE(runState.NEED_RETURN_MAP);
    EXPECT_EQ(Director::get().sceneCount(), 1);
}

}  // namespace
}  // namespace salient
