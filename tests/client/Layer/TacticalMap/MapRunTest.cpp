/*
 * Plays whole map runs through the driver and checks what is left in the global runState and
 * mapState, on the map layer and on the screen. The fixture logs in, open() loads a stage with
 * some of its fields changed, and the other helpers work on the map that open() stored, so it has
 * to come first. go() gives an order and waits until the player may command again; a test that
 * must act during a move calls MapPlay::go itself and waits later. Battles lie as a second scene
 * above the map, and some tests write their result into runState before they pop it.
 */
#include <gtest/gtest.h>

#include "client/Com/Routes/TacticalMap.h"
#include "client/Global/BattleField.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerState.h"
#include "client/Global/RunState.h"
#include "client/Layer/TacticalMap/FieldBattleIds.h"
#include "client/Layer/TacticalMap/MainMapLayer.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Widget/Geometry.h"
#include "tools/drive/Battles.h"
#include "tools/drive/MapPlay.h"
#include "tools/drive/Target.h"

namespace salient {
namespace {

namespace MapPlay = drive::MapPlay;

// With true the level is appended as two digits: 5001 at level 7 gives 500107, and level 120 is
// held at 99, which gives 500199. For mines the last digit becomes the level, 605 to 607, but an
// id that ends in 0 stays as it is.
TEST(FieldBattleIds, CarryThePlayersLevel) {
    EXPECT_EQ(mostIdToLevel(10105, false, 7), 101070);
    EXPECT_EQ(mostIdToLevel(5001, true, 7), 500107);
    EXPECT_EQ(mostIdToLevel(5001, true, 120), 500199);
    EXPECT_EQ(mineIdToLevel(605, 7), 607);
    EXPECT_EQ(mineIdToLevel(600, 7), 600);
}

/// The rookie's tank, infantry and artillery, in this order. On the guided map they start on 2,4, and infantry that
/// does not walk stands on 6,4.
class MapRun : public testing::Test {
protected:
    // Only logs in. The map stays empty until a test opens a stage, so a test may still change the
    // player or the troops first.
    MapRun() { driver.login("rookie", drive::Driver::Landing::Backdrop); }

    // The changes replace single fields of the stage's data by name, such as oil or winCondition.
    // A test may open several stages in turn; pieces and units it took from the former map must
    // not be used after that.
    void open(std::string_view mapID, const MapPlay::Changes& changes = {}) {
        map = &MapPlay::open(driver, mapID, changes);
        MapPlay::awaitTurn(driver);
    }
    // Returns only when the turn is back with the player, so whatever the enemies do in answer has
    // happened by then.
    void go(MapCell cell) {
        MapPlay::go(driver, cell);
        MapPlay::awaitTurn(driver);
    }
    // Puts a piece on a cell without a walk. The occupancy has to be refreshed by hand, or the
    // board would go on with the cell the piece has left.
    void standOn(ExpandNpc& piece, MapCell cell) {
        piece.setPosition(map->config().getTitleToPos(cell));
        map->field().refreshOccupancy();
        driver.step();
    }
    // The battle is pushed above the map, so two scenes with no transition running mean that it is
    // fully there.
    void awaitBattle() {
        driver.waitUntil([] { return Director::get().sceneCount() == 2 && !Director::get().isInTransition(); },
                         "the battle");
    }
    // Whatever the battle is meant to have left in runState must be written before this call,
    // because the map takes it up when it is shown again.
    void returnFromBattle() {
        Director::get().popScene();
        driver.wait(0.1);
    }
    // Tells that the stage has ended, not how: it holds after a win, after the loss of all units
    // and on an empty tank. It is static so that it can serve as a condition for waitUntil.
    static bool isOver() { return mapState.PLAY_ACTION == MapPhase::PLAY_TOBOSS; }
    MapCell place() const { return toCell(map->activeTile()); }
    ExpandNpc& unit(int slot) const { return map->lineUp().unit(slot); }

    drive::Driver driver;
    // Becomes empty once the layer is destroyed, which the tests of leaving the map wait for.
    Ref<MinMapUIPanel> map;
};

TEST_F(MapRun, EveryStepIsARoundAtTheWalkersPriceAndATapStopsIt) {
    open("guided");
    go({2, 2});
    EXPECT_EQ(runState.GAME_PLAY_ROUND, 4);
    // The tank pays 2 for each cell, so two cells take 4 from the 60 it starts with.
    EXPECT_EQ(map->fuel().left(), 56);

    driver.tap("btn2");
    MapPlay::go(driver, {6, 2});
    // The tap falls during the first step towards 6,2. The step is still finished, so the infantry
    // stops on 3,2 and has paid 1 for a single cell.
    driver.tapAt(VisibleRect::center());
    MapPlay::awaitTurn(driver);
    EXPECT_EQ(place(), (MapCell{3, 2}));
    EXPECT_EQ(map->fuel().left(), 55);

    // 55 and 12 would make 67, but the tank holds no more than 60.
    map->oilPlus(12);
    EXPECT_EQ(map->fuel().left(), 60);
}

TEST_F(MapRun, ATapAnywhereOnACellMeansThatCell) {
    open("guided");
    const MapCell cell{2, 3};
    const Vec2 corner = map->board().toWorld(map->config().cornerOf(cell));
    // Two points just inside opposite corners of the cell. The preview is cleared before each tap,
    // since a selection left by the first would let the second pass unnoticed.
    for (const Vec2 offset : {Vec2{3, 3}, Vec2{117, 77}}) {
        map->preview().clear();
        driver.tapAt(corner + offset);
        EXPECT_TRUE(map->preview().isSelected(toTile(cell)));
    }
}

TEST_F(MapRun, TheStopControlStaysThroughAChainOfAttacks) {
    open("guided");
    // The enemy must outlive the whole chain of attacks, so both his maximum and his present
    // health are raised far beyond what a few shots take.
    map->pieces().npclist.back()->combat().maxhp = 1e6;
    map->pieces().npclist.back()->setHP(1e6);
    MapPlay::go(driver, {3, 4});
    const Node* stop = map->display().find("stop_2");
    // Read after the order is given but before a frame has run, so the attack is the round after
    // this one.
    const int firstAttack = runState.GAME_PLAY_ROUND + 1;
    driver.waitUntil([&] { return runState.GAME_PLAY_ROUND == firstAttack && stop->isVisible(); }, "the first attack");
    // Also ends when the control vanishes, so that a failure shows at the check below at once and
    // not as a time-out.
    driver.waitUntil([&] { return runState.GAME_PLAY_ROUND == firstAttack + 2 || !stop->isVisible(); }, "two more", 30);
    EXPECT_TRUE(stop->isVisible());

    driver.tap("stop_2");
    MapPlay::awaitTurn(driver);
    EXPECT_FALSE(stop->isVisible());
}

TEST_F(MapRun, AnArmyThatDiesAsItsFuelRunsOutIsDefeated) {
    MapPlay::fieldTroops(driver, std::array{101}, 1);
    // One unit of fuel pays for a single step of this troop, so the tank runs dry on the same step
    // on which its only unit has no health left.
    open("guided", {{"oil", "1"}});
    MapPlay::go(driver, {2, 3});
    unit(1).setHP(0);
    awaitBattle();
    drive::startBattle(driver);
    driver.expect("FightLostEndNode2", 60);
}

// Health that is set to 0 from outside is noticed at the next step, so each death here is followed
// by an order to walk.
TEST_F(MapRun, ADeathHandsOverAndClosesTheRoundTwiceAndTheLastLoses) {
    open("guided");
    go({3, 4});
    ASSERT_EQ(map->pieces().npclist.size(), 1u) << "the tank reaches the infantry from here";

    const int rounds = runState.GAME_PLAY_ROUND;
    unit(1).setHP(0);
    // The way from 3,4 to 3,2 has two cells, but the death is noticed after the first, so the army
    // halts on 3,3 with the next unit in front. That one step raises the round by two, one of them
    // for the handover.
    go({3, 2});
    EXPECT_EQ(&map->activeUnit(), &unit(2));
    EXPECT_EQ(place(), (MapCell{3, 3}));
    EXPECT_EQ(runState.GAME_PLAY_ROUND, rounds + 2);
    EXPECT_EQ(runState.GAME_END_ISDIE, 1);
    EXPECT_TRUE(map->display().change(1)) << "the dead stay out";

    unit(2).setHP(0);
    unit(3).setHP(0);
    // Nobody is left to take over, so this order ends the stage.
    go({3, 2});
    EXPECT_TRUE(isOver());
}

// Attack is the mark of a provoked enemy. Without it he keeps his place through a whole turn; with
// it he comes one cell nearer, and the board must then count his new cell as taken.
TEST_F(MapRun, OnlyAProvokedEnemyPursues) {
    open("meadow");
    const Ref<ExpandNpc> enemy = map->pieces().npclist.front();
    const float start = enemy->x();
    go({2, 3});
    EXPECT_EQ(enemy->x(), start);

    enemy->Attack = true;
    go({2, 4});
    EXPECT_EQ(enemy->x(), start - map->config().TitledWidth);
    EXPECT_TRUE(map->board().isOccupied(map->board().getTankInTitle(*enemy)));
}

TEST_F(MapRun, OfTwoEnemiesWhoseNextStepIsTheSameTheSecondWaits) {
    open("meadow");
    const Ref<ExpandNpc> first = map->pieces().npclist.at(0);
    const Ref<ExpandNpc> second = map->pieces().npclist.at(1);
    // Both want 10,3: this one from the right, the other from above. The one that stands earlier
    // in the list gets it, and the other keeps its cell for this turn instead of sharing it.
    standOn(*first, {11, 3});
    standOn(*second, {10, 2});  // A tree on its left leaves it no other way.
    first->Attack = second->Attack = true;
    go({2, 3});
    EXPECT_EQ(map->board().getTankInTitle(*first), toTile({10, 3}));
    EXPECT_EQ(map->board().getTankInTitle(*second), toTile({10, 2}));
}

TEST_F(MapRun, AnEnemyWhoFallsBeforeHisShotHoldsNobodyUp) {
    open("guided");
    const Ref<ExpandNpc> enemy = map->pieces().npclist.back();
    standOn(*enemy, {4, 3});
    MapPlay::go(driver, {2, 3});
    // The enemy has to fall between the planning of his shot and the shot itself. Sooner he would
    // plan none, and later the shot would be over.
    driver.waitUntil([&] { return enemy->hitAtk; }, "the plan of his shot");
    enemy->OnNormalDamage(enemy->getHP());
    // This is the real check: if the round still waited for the dead enemy's shot, the turn would
    // never come back.
    MapPlay::awaitTurn(driver);
    EXPECT_EQ(map->pieces().npclist.size(), 1u);
}

TEST_F(MapRun, StairsEndTheWalkOnTheirExit) {
    MapPlay::fieldTroops(driver, std::array{401}, 60);
    open("tunnels");
    go({3, 4});
    go({7, 4});
    // The order names 8,4, but the stairs carry the unit on, and its walk ends at their exit on
    // 14,4.
    go({8, 4});
    EXPECT_EQ(place(), (MapCell{14, 4}));
}

TEST_F(MapRun, ASkillWaitsForItsChargeAndForSilenceAndStunToEnd) {
    using Choice = SkillManage::Choice;
    open("guided");
    ExpandNpc& tank = unit(1);
    EXPECT_EQ(SkillManage::skillOrShoot(tank), Choice::Shot);
    // A skill is ready once skillRound has reached the full cool-down, so from here on only the
    // effects decide.
    tank.skillRound = tank.s().coolDownRoundTotal;

    const std::pair<int, Choice> cases[] = {{EffectId::kSilenceInfantry, Choice::Skill},
                                            {EffectId::kSilenceTank, Choice::Shot},
                                            {EffectId::kSilence, Choice::Shot},
                                            {EffectId::kParalysis, Choice::Skip}};
    for (const auto& [effect, choice] : cases) {
        // Each case starts without effects; otherwise the silence of one case would still hold in
        // the next.
        tank.combat().buff = {};
        tank.combat().buff.addBuff(EffectTemplate::load(effect), 1, 0);
        EXPECT_EQ(SkillManage::skillOrShoot(tank), choice) << effect;
    }
}

TEST_F(MapRun, TheMedicHealsWhoeverHasLostMost) {
    MapPlay::fieldTroops(driver, std::array{402, 431, 461}, 5);
    open("guided");
    // One unit lacks 10 and the other nearly everything, so the heal must go to slot 3 and leave
    // slot 2 exactly 10 short. Using the skill also sets the medic's charge back to 0.
    unit(2).setHP(unit(2).getHP() - 10);
    unit(3).setHP(1);
    unit(1).skillRound = unit(1).s().coolDownRoundTotal;
    go({2, 3});
    EXPECT_GT(unit(3).getHP(), 1);
    EXPECT_EQ(unit(2).getHP(), unit(2).combat().maxhp - 10);
    EXPECT_EQ(unit(1).skillRound, 0);
    EXPECT_EQ(runState.GAME_END_HP, map->lineUp().totalHp()) << "the stars count it at once";
}

TEST_F(MapRun, EachWinConditionEndsTheStageOnlyOnceItIsMet) {
    // Each entry pairs the changed fields with the kills that they demand. Condition 3 needs both
    // enemies of the guided map, while condition 4 with a demand of 10 is met by one.
    const std::pair<MapPlay::Changes, int> killsNeeded[] = {{{{"winCondition", "3"}}, 2},
                                                            {{{"winCondition", "4"}, {"winDemand", "10"}}, 1}};
    for (const auto& [changes, kills] : killsNeeded) {
        open("guided", changes);
        for (int kill = 0; kill < kills; ++kill) {
            EXPECT_FALSE(isOver());
            // The step that follows removes the fallen enemy from the list, so front() is a living
            // one on the next pass. The walk goes to 2,3 and then to 2,2, one cell for each kill.
            map->pieces().npclist.front()->setHP(0);
            go({2, 3 - kill});
        }
        EXPECT_TRUE(isOver());
    }

    // Two cells cost the tank 4 of its 5, so the stage ends with fuel left, and the flag of the
    // empty tank must stay unset.
    open("guided", {{"winCondition", "5"}, {"oil", "5"}});
    go({2, 2});
    EXPECT_TRUE(isOver());
    EXPECT_FALSE(runState.GAME_INSERT_OILBOSS);
}

TEST_F(MapRun, WhoLeavesAnEnemyBehindIsToldThatHeCannotWin) {
    open("guided", {{"winCondition", "3"}});
    // The text says that winning is no longer possible. It must be absent first, or finding it
    // later would prove nothing.
    EXPECT_TRUE(drive::findTarget("已无法获胜").empty());
    go({4, 2});
    go({7, 2});
    driver.expect("已无法获胜");
    EXPECT_GT(runState.enemiesPassed, 0);

    // A fire that was laid before may yet fell him.
    map->pieces().npclist.back()->setHP(0);
    go({7, 3});
    EXPECT_TRUE(drive::findTarget("已无法获胜").empty());

    // The generator beside him shields the next enemy for good.
    MapPlay::fieldTroops(driver, std::array{101}, 30);
    open("depot");
    standOn(unit(1), {7, 3});
    MapPlay::go(driver, {8, 3});
    driver.expect("已无法获胜");
}

TEST_F(MapRun, ABlastThatFellsTheLastEnemyWinsThoughHeHadBeenPassed) {
    MapPlay::fieldTroops(driver, std::array{101}, 30);
    open("depot");
    // The last one is given a single point again after the loop. He alone then stands between the
    // player and the win, and the blast need not be strong.
    for (const Ref<ExpandNpc>& enemy : map->pieces().npclist) enemy->setHP(0);
    ExpandNpc& last = *map->pieces().npclist.back();
    last.setHP(1);
    standOn(last, {12, 3});  // beside a drum
    standOn(unit(1), {11, 4});
    MapPlay::go(driver, {12, 4});
    driver.expect("已无法获胜");
    driver.waitUntil(isOver, "the win");
    driver.step();
    // The stars let the text match inside a longer one as well, so no form of the notice may be
    // left beside the win.
    EXPECT_TRUE(drive::findTarget("*已无法获胜*").empty());
}

TEST_F(MapRun, WhoHasNoWayOnIsToldAndPaysForNoAutoPlay) {
    playerState().player.level = 4;
    // Artillery shoots no nearer than two columns ahead.
    MapPlay::fieldTroops(driver, std::array{161}, 5);
    const auto isTold = [] { return !drive::findTarget("已无法获胜").empty(); };

    open("meadow");
    standOn(unit(1), {21, 2});
    go({21, 2});
    EXPECT_FALSE(isTold());
    go({22, 2});
    EXPECT_TRUE(isTold()) << "the flag lies behind";

    open("river");
    standOn(unit(1), {16, 4});
    // From 16,4 this enemy is two columns ahead and can still be shot. After the step to 17,4 he
    // is only one ahead, too near for artillery, and he blocks the way.
    standOn(*map->pieces().npclist.at(2), {18, 4});
    EXPECT_FALSE(isTold());
    go({17, 4});
    EXPECT_TRUE(isTold()) << "somebody who stands too near fills the bridge";
    driver.tap("autoButton");
    // Neither may be set: auto-play has not begun, and no ticket has been used for it.
    EXPECT_FALSE(mapState.GAME_AOTU_PLAY || runState.PASS_AOTU_ITEM);
}

TEST_F(MapRun, WhoHasToGoOnByHimselfPaysForNoAutoPlay) {
    playerState().player.level = 4;
    MapPlay::fieldTroops(driver, std::array{161}, 5);
    open("river");
    ExpandNpc& pursuer = *map->pieces().npclist.at(2);
    pursuer.Attack = true;
    standOn(unit(1), {16, 4});
    standOn(pursuer, {17, 4});  // He fills the bridge until somebody else moves, and is too near for artillery.
    driver.tap("autoButton");
    // The message says that auto-play can no longer go on. It has to come instead of the payment,
    // not after it.
    driver.expect("托管已无法继续进行*");
    EXPECT_FALSE(mapState.GAME_AOTU_PLAY || runState.PASS_AOTU_ITEM);
}

TEST_F(MapRun, AutoPlayThatIsPressedDuringAMoveWaitsForTheTurnAndIsPaidThen) {
    playerState().player.level = 4;
    open("guided");
    MapPlay::go(driver, {2, 2});
    driver.tap("autoButton");
    // The press has only been noted here. Play and payment both begin when the turn comes back, so
    // a press during a move cannot be charged too early.
    EXPECT_FALSE(mapState.GAME_AOTU_PLAY || runState.PASS_AOTU_ITEM);
    driver.waitUntil([] { return mapState.GAME_AOTU_PLAY; }, "auto-play");
    EXPECT_TRUE(runState.PASS_AOTU_ITEM);
}

TEST_F(MapRun, TheWinInTheEndAreaWaitsForItsTalk) {
    // Does without open(), which would wait for the player's turn before the opening talk could be
    // checked.
    map = &MapPlay::open(driver, "guided", {{"tempID", "6"}, {"winDemand", "2,2|2,3"}});
    driver.expect("StoryTalkLayer");
    MapPlay::awaitTurn(driver);
    MapPlay::go(driver, {2, 2});  // two steps inside the area
    driver.expect("StoryTalkLayer");
    // Gives a win that does not wait for the talk enough time to show itself.
    driver.wait(3);
    EXPECT_FALSE(isOver());
    MapPlay::awaitTurn(driver);
    driver.waitUntil(isOver, "the win");
}

TEST_F(MapRun, NoRoundStartsOnceTheStageHasEnded) {
    open("guided", {{"loseCondition", "1"}, {"loseDemand", "3"}});
    go({5, 2});
    // The order led to 5,2, but the stage is lost after the first cell. The army must stay on 3,4
    // and the round at 3, or the walk would have gone on after the end.
    EXPECT_TRUE(isOver());
    EXPECT_EQ(place(), (MapCell{3, 4}));
    EXPECT_EQ(runState.GAME_PLAY_ROUND, 3);
}

TEST_F(MapRun, SurvivorsComeBackByTheirIdsAndTheRunIsCountedOn) {
    open("guided", {{"oil", "2"}});
    const Id infantry = unit(2).args().localId;
    const double fullHp = runState.GAME_PLAY_MAXHP;
    const int rounds = runState.GAME_PLAY_ROUND;
    // The tank pays 2 for this one cell, which empties the fuel and leads to the battle.
    go({2, 3});
    awaitBattle();
    // The infantry stood in slot 2 on the map but comes back in the first slot of the battle. It
    // must be matched by its id; by slot its 77 points would go to the tank.
    runState.MAP_CARD_HP = {{Slot::s1, {77, infantry}}};
    runState.GAME_END_ISDIE = 2;
    returnFromBattle();
    driver.wait(2);

    EXPECT_EQ(map->lineUp().totalHp(), 77);
    EXPECT_EQ(&map->activeUnit(), &unit(2));
    EXPECT_EQ(runState.GAME_END_ISDIE, 2);
    EXPECT_EQ(place(), (MapCell{2, 3}));
    EXPECT_EQ(runState.GAME_PLAY_MAXHP, fullHp);
    EXPECT_GT(runState.GAME_PLAY_ROUND, rounds);
    EXPECT_FALSE(runState.NEED_RETURN_MAP);
}

TEST_F(MapRun, ARaceKeepsItsHealthThroughAPlayedBackBattleAndGoesOn) {
    base::Random random(1);
    const VObj record = simulateBattle(drive::randomSide(random, 1), drive::randomSide(random, 1), rulesDice()).record;
    // Two recorded battles, so that the race has one more before it after the first has been
    // played back.
    PlayerInfo::BattleFieldData.emplace().a.emplace().videos = {record, record};
    // Left over from some earlier battle. A race must not take it up when it returns, or the
    // health compared below would change.
    runState.MAP_CARD_HP = {{Slot::s1, {5, Id{}}}};

    // Waits for no turn, since the race moves on without orders.
    map = &MapPlay::open(driver, "front");
    unit(2).setHP(123);
    const double health = map->lineUp().totalHp();
    driver.waitUntil(isOver, "an empty tank", 30);
    awaitBattle();
    EXPECT_EQ(runState.DAILYCOPY(), ResultMode::Battlefield);
    returnFromBattle();
    EXPECT_EQ(map->lineUp().totalHp(), health);
    EXPECT_EQ(runState.BOSS_INDEXT, 2);
    EXPECT_EQ(runState.BOSS_MAXINDEXT, 2);

    const int column = place().x;
    driver.waitUntil([&] { return place().x > column; }, "the race to go on");
}

TEST_F(MapRun, AnyTapInTheGuidesHoleMeansWhatItPointsAt) {
    HelpLogic::begin(Lesson::TacticalMap);
    open("guided");
    driver.run("repeat 3 hole");
    // A point close to the hole's corner, where a tap could easily be taken for a neighbouring
    // cell. The first tap chooses the target and the second confirms it.
    const Vec2 rim = driver.expect("HelpLayer").as<HelpLayer>()->hole().at({0.98, 0.98});
    driver.tapAt(rim);
    driver.tapAt(rim);
    driver.waitUntil([] { return guideState.HELP_LOCALINDEXT == 6; }, "the hint after the first kill", 30);
}

TEST_F(MapRun, ATouchThatLeavesTheGuidesHoleStillMeansWhatItBeganOn) {
    HelpLogic::begin(Lesson::TacticalMap);
    open("guided");
    driver.run("repeat 3 hole");
    const Vec2 hole = driver.expect("HelpLayer").as<HelpLayer>()->hole().center();
    // The finger goes down inside the hole and comes up over 4,2. The guide must move on as after
    // a plain tap, and 4,2 must not be selected.
    driver.drag(hole, MapPlay::pointOf(driver, {4, 2}), 0.1);
    EXPECT_FALSE(map->preview().isSelected(toTile({4, 2})));
    EXPECT_EQ(HelpLogic::shownCue(), Cue::ConfirmAttack);
}

TEST_F(MapRun, TheGuideLeavesOutACrateThatLiesBehind) {
    open("guided");
    go({7, 4});
    // The lesson begins only after the walk, so that it cannot get in the way of the orders. The
    // crate then lies behind the army, and the step about artillery is passed over for the one
    // about fuel.
    HelpLogic::begin(Lesson::TacticalMap);
    guideState.HELP_LOCALINDEXT = subStepOf(Cue::ChooseArtillery);
    map->guide().showHelpLayer();
    EXPECT_EQ(HelpLogic::shownCue(), Cue::ExplainFuel);
}

TEST_F(MapRun, TheMapIsExplainedOnOneStageUntilThatIsPassed) {
    HelpLogic::begin(Lesson::TacticalMap);
    open("meadow", {{"tempID", "3"}});
    EXPECT_TRUE(!HelpLogic::isBeyond(Lesson::TacticalMap) && driver.expect("backButton").isShown());
    EXPECT_TRUE(drive::findTarget("HelpLayer").empty());

    // The run ends before the lesson has come to the result.
    open("guided");
    driver.expect("HelpLayer");
    map->gameWin();
    driver.run("until continueBtn tap 100,300");
    EXPECT_TRUE(HelpLogic::isBeyond(Lesson::TacticalMap));
    // The client starts anew, so the lesson counts as passed only if that was stored.
    driver.restart();
    driver.login("rookie");
    EXPECT_TRUE(PlayerInfo::getHelpIndext(Lesson::TacticalMap));
}

TEST_F(MapRun, ATapOnACardDoesNotStopAutoPlay) {
    open("guided");
    map->aotuFigthStart();
    driver.waitUntil([&] { return map->loop().isBusy(); }, "a command");
    // A tap on the field would stop the move. This one on a card comes while a command runs, and
    // the stage must still play itself to its end.
    driver.tap("btn2");
    driver.waitUntil(isOver, "the end of the stage", 120);
}

TEST_F(MapRun, TheHintAtAutoPlayGoesWithTheMapAndEndsWithAPressOfItsButton) {
    // The list holds the hints that were already given, so taking this one out makes it due again.
    std::erase(playerState().newHelpArr, WeakGuide::AutoPlay);
    playerState().player.level = 4;
    open("meadow", {{"tempID", "5"}});
    driver.run("expect 仓库里有托管券*\ntap 480,320\nexpect HelpLayer>hand");
    map->gameWin();
    driver.wait(0.1);
    EXPECT_TRUE(drive::findTarget("HelpLayer").empty());
    EXPECT_EQ(guideState.HELP_LOCALINDEXT, 0) << "the town may offer another";

    open("meadow", {{"tempID", "5"}});
    driver.run("expect 仓库里有托管券*\ntap 480,320\nhole\ngone HelpLayer");
    EXPECT_TRUE(PlayerInfo::getHelpIndext(WeakGuide::AutoPlay));
}

TEST_F(MapRun, AnotherAttemptStartsAfreshButKeepsItsTicket) {
    open("guided");
    go({2, 3});
    runState.PASS_AOTU_ITEM = true;
    EXPECT_GT(runState.GAME_PLAY_ROUND, 1);
    Director::get().replaceScene(Routes::tacticalMapAgain());
    // Checked before another frame runs: the new attempt has reset the round by the time its scene
    // is made, while the paid ticket is kept.
    EXPECT_TRUE(runState.PASS_AOTU_ITEM);
    EXPECT_EQ(runState.GAME_PLAY_ROUND, 0);
    driver.waitUntil([this] { return !map; }, "the first attempt to go");
}

TEST_F(MapRun, ALostBattleLeavesTheMap) {
    open("guided", {{"oil", "2"}});
    go({2, 3});
    awaitBattle();
    // These two tell the map that it is not to go on but to give way to another attempt. It must
    // clear the second one itself, or the next map would leave as well.
    runState.NEED_RETURN_MAP = false;
    runState.GAME_MAP_NEEDREPLACE = MapExit::Retry;
    returnFromBattle();
    driver.waitUntil([this] { return !map; }, "the map to go");
    EXPECT_FALSE(runState.GAME_MAP_NEEDREPLACE);
}

}  // namespace
}  // namespace salient
