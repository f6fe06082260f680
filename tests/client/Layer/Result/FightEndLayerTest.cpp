/*
 * Plays out what follows a fight: the result screen, its buttons, the draw of cards and the
 * tutorial's hints. The fixture logs in and begins a stage. Tests may push an empty scene to stand
 * for the battle, and the scene count then tells whether it was left. The ending reads the run
 * state and the guide's step, so mode, boss and step must be set before it, and the driver then
 * taps through the screen.
 */
#include <gtest/gtest.h>

#include "client/Com/EventHelper.h"
#include "client/Com/Routes/Result.h"
#include "client/Global/BattleField.h"
#include "client/Global/CheckPointTool.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerState.h"
#include "client/Global/RunState.h"
#include "client/Layer/Result/FightEndWinLayer.h"
#include "client/Network/NetworkManager.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Target.h"

namespace salient {
namespace {

using enum FightOutcome;

class ResultScreen : public testing::Test {
protected:
    ResultScreen() {
        driver.login("rookie", drive::Driver::Landing::Backdrop);
        runState.begin(MapType::Battle, ResultMode::Stage, 1);
    }

    void pushBattle() {
        Director::get().pushScene(std::make_unique<Scene>());
        driver.step();
    }

    // The battle lies over a map here. The flag has to be set before the fight ends, as it sends
    // the player back to that map.
    void pushBattleOverMap(ResultMode mode = ResultMode::Stage) {
        runState.begin(MapType::TacticalMap, mode, 1);
        runState.NEED_RETURN_MAP = true;
        pushBattle();
    }

    /// Whether a result screen comes of it.
    bool end(FightEndArgs args) {
        // The route hands back a node in either case, so only its class tells whether a result
        // screen was made.
        return driver.scene().add(Routes::fightResult(std::move(args)))->className() == "FightEndLayer";
    }

    void enterStage() {
        NetworkManager::sendPack(EnterGuanKaRequest{.guanKaTempID = 1});
        driver.wait(0.1);
    }

    static std::size_t scenes() { return Director::get().sceneCount(); }

    drive::Driver driver;
};

TEST_F(ResultScreen, ABattleOnAMapReturnsToIt) {
    pushBattleOverMap();
    EXPECT_FALSE(end({.v = Won, .army = Survivors{{Slot::s2, {.hp = 70}}}}));
    EXPECT_EQ(scenes(), 1u);
    // The win shows no screen, so the survivor's 70 must have been carried over to the map by now.
    EXPECT_EQ(runState.MAP_CARD_HP.at(Slot::s2).hp, 70);

    for (const auto& [button, wish] : {std::pair{"retryBtn", MapExit::Retry}, {"returnBtn", MapExit::Leave}}) {
        // The return used up both the battle scene and the flag, so they are set up again for each
        // button.
        pushBattleOverMap();
        EXPECT_TRUE(end({.v = Lost}));
        driver.wait(2);
        driver.tap(button);
        EXPECT_TRUE(scenes() == 1 && !runState.NEED_RETURN_MAP && runState.GAME_MAP_NEEDREPLACE == wish) << button;
    }
}

TEST_F(ResultScreen, AJumpFromADefeatGivesTheMapUp) {
    pushBattleOverMap();
    end({.v = Lost});
    driver.wait(2);
    driver.tap("Button_30");
    EXPECT_TRUE(scenes() == 1 && !runState.NEED_RETURN_MAP);
}

TEST_F(ResultScreen, ARestartCanBeAskedForAgain) {
    int restarts = 0;
    EventHelper::addListener(&driver.scene(), Constant::Event::NET_RESTART_FIGHT, [&] { ++restarts; });
    end({.v = Lost});
    driver.run("wait 2\ntap retryBtn\ntap retryBtn\nwait 0.1");
    EXPECT_EQ(restarts, 2);
}

TEST_F(ResultScreen, ARaceGoesOnOnlyAfterABeatenBossThatIsNotTheLast) {
    struct Case {
        int boss;
        std::vector<int> results;
        bool goesOn;
    };
    // The result at place boss - 1 decides, not the outcome: with {0, 1} boss 1 is unbeaten
    // although the fight was won. Boss 2 is the last of two, so the race ends there.
    for (const Case& each : {Case{1, {1, 0}, true}, {1, {0, 1}, false}, {2, {1, 1}, false}}) {
        driver.showEmptyScene();
        pushBattleOverMap(ResultMode::Battlefield);
        runState.BOSS_INDEXT = each.boss;
        runState.BOSS_MAXINDEXT = 2;
        PlayerInfo::BattleFieldData = {.a = BgSnap{.battleResults = each.results}};
        EXPECT_EQ(end({.v = Won}), !each.goesOn);
        // When the race goes on, another scene is already waiting. Otherwise the next scene is
        // still the running one.
        EXPECT_EQ(Director::get().nextScene() == &driver.scene(), !each.goesOn);
        EXPECT_EQ(scenes(), 1u);
    }
}

TEST_F(ResultScreen, ADailyCopyIsNoProgressInTheCampaign) {
    pushBattle();
    runState.begin(MapType::Battle, ResultMode::DailyCopy, 9);
    // Even when the server refuses, the way back must be open once the message is confirmed.
    driver.run("server refuse");
    end({.v = Won});
    driver.run("tap 确定\ngone TipsWindow\ntap returnBtn");
    EXPECT_NE(CheckPointTool::getLastPassMapID(), 9);
    EXPECT_EQ(scenes(), 1u);
}

TEST_F(ResultScreen, AWinThatIsNotSettledHasAWayOutUntilItIs) {
    int wins = 0;
    // With -1 the refusals last until the server is healed, so that round ends by leaving. The
    // other two faults pass, and the win is settled after all.
    for (const std::string fault :
         {"refuse GuanKaFinishRequest -1", "refuse GuanKaFinishRequest", "mute GuanKaFinishRequest"}) {
        driver.showEmptyScene();
        enterStage();
        driver.run("server " + fault);
        end({.v = Won});
        driver.run("expect 没有收到* 40");
        if (fault.starts_with("refuse")) driver.run("tap 确定\ngone TipsWindow");
        if (fault.ends_with("-1")) {
            driver.run("tap returnBtn\ngone FightEndLayer\nserver heal");
        } else {
            ++wins;
            driver.run("expect continueBtn 30");
            EXPECT_TRUE(drive::findTarget("returnBtn").empty());
        }
        // Wins add up over the rounds on one account: 0 after the lasting refusal, then 1, then 2.
        EXPECT_EQ(PlayerInfo::findGuanka(1)->passTimesDay, wins) << fault;
    }
}

TEST_F(ResultScreen, TheTutorialSurvivesAWinWithoutAwardsCardsOrArmy) {
    guideState.HELP_INDEXT = 2;
    // With an empty line-up and no awards or cards, the guide finds little to point at, yet it
    // must still reach its next step.
    playerState().formationGridSnapList.clear();
    bool hasLeft = false;
    const Growth growth;
    driver.scene()
        .emplace<FightEndWinLayer>(growth, ResultActions{[] {}, [&] { hasLeft = true; }})
        ->startShow(1, {}, {});
    driver.run("expect HelpLayer\nexpect returnBtn\nwait 1\ntap returnBtn\ngone HelpLayer");
    EXPECT_TRUE(hasLeft);
    EXPECT_EQ(guideState.HELP_INDEXT, 3);
}

TEST_F(ResultScreen, TheTutorialLeadsThroughAVictoryWithALevelUp) {
    for (const auto& [step, shown] : {std::pair{2, 0}, {7, 13}}) {
        driver.showEmptyScene();
        guideState.HELP_INDEXT = step;
        guideState.HELP_LOCALINDEXT = shown;
        enterStage();
        end({.v = Won});
        // Taps beside the buttons until continueBtn comes. The help must show before the two
        // continues lead on to the first card.
        driver.run(R"(until continueBtn tap 100,300
                      expect HelpLayer
                      tap continueBtn
                      tap continueBtn
                      tap LuckyDraw>#11954[1])");
        // One card is not enough here: the way back appears only after the second is taken.
        EXPECT_TRUE(drive::findTarget("returnBtn").empty());
        driver.run("tap LuckyDraw>#11954[2]\nwait 1\ntap returnBtn");
        EXPECT_EQ(guideState.HELP_INDEXT, step + 1);
        driver.wait(5);
    }
}

TEST_F(ResultScreen, TheRobberysGuidePointsAtACardAndThenAtTheWayBack) {
    guideState.HELP_INDEXT = WeakGuide::Robbery;
    guideState.HELP_LOCALINDEXT = 4;
    end({.v = Won, .robbery = Robbery{.randomList = {{2, 2, 500}, {1, 8001, 2, false, true}, {1, 2101, 3}}}});
    driver.expect("HelpLayer");
    // Showing the hint moved the local step from 4 to 5. Taking a card moves it to 6, where the
    // hint points at the way back.
    EXPECT_EQ(guideState.HELP_LOCALINDEXT, 5);

    // It only hints, so any card will do.
    driver.run("tap 100,300\ntap LuckyDraw>#11954[1]\nexpect 没抢到碎片\nwait 1\nexpect HelpLayer");
    EXPECT_EQ(guideState.HELP_LOCALINDEXT, 6);
    driver.run("tap returnBtn\ngone FightEndLayer");
}

TEST_F(ResultScreen, OnlyAWonChallengeLeavesItsHistory) {
    // Lost comes first because nothing here clears the history that a win leaves behind.
    for (const FightOutcome outcome : {Lost, Won}) {
        pushBattle();
        driver.scene().add(Routes::arenaResult({outcome, "甲", "乙", "1,2,3,4"}));
        driver.expect(outcome == Won ? "+20功勋" : "+10功勋");
        driver.tap("btn_back");
        EXPECT_EQ(PlayerInfo::state.jingjichang.has_value(), outcome == Won);
        EXPECT_EQ(scenes(), 1u);
    }
}

TEST_F(ResultScreen, TheRewardStripShowsAnArrowWhereThereIsMore) {
    auto* strip = driver.scene().emplace<FightEndLayerPickupPanel>(
        std::vector(4, RewardEntry{{Constant::TYPETAB::GOODS, 2101, 1}}));
    strip->setPosition(300, 300);
    // The strip starts at its first entry, so only the arrow for what follows shows. Tapping it
    // runs to the end and hides it, and tapping the other one brings it back.
    EXPECT_TRUE(!strip->bt1()->isVisible() && strip->bt2()->isVisible());
    driver.run("tap bt2\ngone bt2\ntap bt1\ngone bt1\nexpect bt2");
}

}  // namespace
}  // namespace salient
