/*
 * Drives the real client through a login and checks how battles, pushed records, guide lessons and
 * popups act on each other. Tests change the player on the server's side or push a record, let the
 * driver run for some frames, and then look at the scene tree through target strings. A battle is
 * pushed over the current scene and popped again, so the hub beneath has to catch up on whatever
 * changed meanwhile. Guide progress and the IS_IN flags are globals, so a test sets them before
 * the scene or popup that depends on them.
 */
#include <gtest/gtest.h>

#include "client/Com/Routes/Commander.h"
#include "client/Com/Routes/Town.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/MsgQueue.h"
#include "client/Global/PlayerInfo.h"
#include "client/Scene/FightScene.h"
#include "client/Scene/MainScene.h"
#include "client/Scene/NewMainScene.h"
#include "client/Scene/ShowCard.h"
#include "client/Scene/TaskManager.h"
#include "client/Widget/Guide/StoryTalkLayer.h"
#include "client/Widget/Popup/ConfWindow.h"
#include "common/Protocol/Notice.h"
#include "common/Protocol/Player.h"
#include "engine/UI/LoadingBar.h"
#include "server/Game/Player.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Target.h"

namespace salient {
namespace {

class ShellsTest : public testing::Test {
protected:
    ShellsTest() {
        driver.login("rookie");
        driver.wait(1);
    }

    // Dereferences the cast unchecked, so call it only while a NewMainScene is the current scene,
    // not between fight() and leaveFight().
    NewMainScene& hub() { return *driver.scene().as<NewMainScene>(); }
    static std::size_t countOf(std::string_view target) { return drive::findTarget(target).size(); }

    template <class Push>
    void push(const Push& record) {
        // The record starts from the server's player, so the test calls no client handler itself.
        driver.editPlayer([&](server::Player& player) { player.push(record); });
    }
    void fight() {
        Director::get().pushScene(std::make_unique<FightScene>());
        driver.step();
    }
    void leaveFight() {
        Director::get().popScene();
        driver.step();
    }
    void enterTownAt(int step) {
        // Both indices are set before the scene is created, so what it reads of the guide on entry
        // is this step at its beginning.
        guideState.HELP_INDEXT = step;
        guideState.HELP_LOCALINDEXT = 0;
        Director::get().replaceScene(Routes::townScene());
        driver.wait(1);
    }

    drive::Driver driver;
};

TEST_F(ShellsTest, AfterABattleTheHubShowsAllThatChangedAndHearsEverythingOnce) {
    fight();
    // The values change while the battle covers the hub, so the return itself has to bring the new
    // ones.
    driver.editPlayer([](server::Player& player) {
        player.record.money = 4321;
        player.record.gold = 77;
        player.record.tiLi = 30;
    });
    leaveFight();
    EXPECT_EQ(countOf("PlayerInfoLayer>4321"), 1u);
    EXPECT_EQ(countOf("PlayerInfoLayer>77"), 1u);
    // A tiLi of 30 fills the bar to 25 percent, that is 30 of 120.
    EXPECT_FLOAT_EQ(hub().find<ui::LoadingBar>("Image_7_0/ProgressBar_11")->percent(), 25);
    EXPECT_EQ(countOf("FunctionBar"), 1u);

    // One gift must open one card. A listener registered again by the return would open two.
    driver.run("give 11,433,1");
    driver.expect("ShowCard");
    EXPECT_EQ(countOf("ShowCard"), 1u);
    push(NoticeNotify{.content = "捷报"});
    driver.expect("NoticeMarquee>捷报", 20);
}

TEST_F(ShellsTest, APageThatABattleIsLeftForPlaysTheMenusMusic) {
    // The list holds functions, not scenes, so each page is built only when its battle is left.
    for (const auto& page : {Routes::townScene, Routes::commanderScene}) {
        fight();
        se::PlayMusic("res/sound/winner.mp3");
        leaveBattleFor(page());
        driver.wait(1);
        EXPECT_EQ(engine::audio::currentMusic(), "res/sound/menu_bgm.mp3");
    }
}

TEST_F(ShellsTest, OnlyTroopFragmentsThatReplacedACardAreShown) {
    // Fails on the owner alone, while the next record has the right owner but lacks isChange.
    push(SplitChangeNotify{.owner = SplitOwner::Leader, .tempID = 105, .curCount = 12, .orgCount = 2, .isChange = 1});
    push(SplitChangeNotify{.owner = SplitOwner::Soldier, .tempID = 401, .curCount = 2});
    EXPECT_EQ(countOf("ShowCard"), 0u);
    // Both conditions hold now, and the card shows the difference 12 - 2 = 10.
    push(SplitChangeNotify{.owner = SplitOwner::Soldier, .tempID = 401, .curCount = 12, .orgCount = 2, .isChange = 1});
    driver.expect("ShowCard>*10*");
}

TEST_F(ShellsTest, FinishedTasksOpenOneListUnlessTheBarLeavesFirst) {
    // While this flag is set the requested list is held back. Entering the battle then drops the
    // request, which the cleared IS_IN_TASKLAYER shows.
    IS_IN_RECRUITLAYER = true;
    hub().topBar()->showTastWind();
    driver.wait(1);
    EXPECT_EQ(countOf("NewTaskLayer"), 0u);
    fight();
    EXPECT_FALSE(IS_IN_TASKLAYER);
    // The flag is global, so it is cleared by hand before the second half needs the list to open.
    IS_IN_RECRUITLAYER = false;

    // Two messages wait in the queue and a push follows the return, yet a single list may open.
    MsgQueue::insertMsg({.tempID = 1});
    MsgQueue::insertMsg({.tempID = 2});
    leaveFight();
    push(TaskChangeNotify{});
    driver.wait(2);
    EXPECT_EQ(countOf("NewTaskLayer"), 1u);
}

TEST_F(ShellsTest, TheTrackerNamesTheFirstTaskOfEachType) {
    const std::vector<TaskRow> rows = TaskManager::getDataByTaskList(
        {{.tempID = 1003}, {.tempID = 987654}, {.tempID = 502}, {.tempID = 1001}, {.tempID = 501}});
    // 1003 and 1001 share a type, as do 502 and 501, and 987654 gives no row. The earlier id of
    // each pair wins, but the rows are not in the order of the list: 502 comes before 1003.
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[0].tempID, 502);
    EXPECT_EQ(rows[1].tempID, 1003);
}

TEST_F(ShellsTest, TheStaminaLessonLeadsThroughAPurchase) {
    enterTownAt(14);
    driver.run(R"(remember stamina
                  tap 480,320
                  tap Panel_51
                  expect TipsWindow
                  wait 1
                  tap TipsWindow>确定
                  changed stamina 80
                  gone TipsWindow
                  tap 480,320
                  gone HelpLayer)");
    // The purchase inside the script ends the lesson, so the index moves on from 14 and the local
    // step returns to 0.
    EXPECT_EQ(guideState.HELP_INDEXT, Lesson::Last);
    EXPECT_EQ(guideState.HELP_LOCALINDEXT, 0);
}

TEST_F(ShellsTest, AFullMenuNeedsNoScrollBar) {
    Director::get().replaceScene(std::make_unique<NewMainScene>());
    // The final wait lets the menu finish opening, since an absence checked too early would prove
    // nothing.
    driver.run("tap btn_function\nexpect 部队\nwait 1");
    EXPECT_EQ(countOf("DrawRunner"), 0u);
}

TEST_F(ShellsTest, TheTroopLessonFollowsTheMenuDown) {
    enterTownAt(5);
    // With the menu still closed there is no troop entry to point at.
    EXPECT_EQ(hub().getHelpLayerButton(NewMainScene::kTroops), nullptr);
    driver.tap("btn_function");
    driver.wait(0.6);
    EXPECT_EQ(guideState.HELP_LOCALINDEXT, 2);
    // The entry moves while the menu opens, so the hole must lie where the entry has come to, not
    // where it started.
    EXPECT_TRUE(driver.expect("HelpLayer").as<HelpLayer>()->hole().contains(driver.locate("FunctionBar>Image_3[1]")));
}

/// From the return to the town after a victory to the menu's troop entry.
TEST(TownLessons, AFinishedTaskIsClaimedAndTheMenuComesNext) {
    // Hides the outer Lesson, which supplies Last, inside this test. The counts are the taps
    // needed to get through the talks at each point.
    struct Lesson {
        int from;
        int talksBeforeList;
        int talksInList;
        int talksAfterList;
    };
    // Each case ends two steps after its start: 3 leads to 5, and 8 to 10.
    for (const auto& [from, talksBeforeList, talksInList, talksAfterList] : {Lesson{3, 1, 1, 0}, Lesson{8, 0, 0, 1}}) {
        // A driver of its own gives each case a new login, so the second does not inherit the
        // claimed task.
        drive::Driver driver({.size = {1136, 640}});
        // With 0 talks nothing is tapped and just the two waits remain.
        const auto listen = [&](int talks) { driver.run(fmt::format("wait 1\nrepeat {} tap 480,200\nwait 1", talks)); };
        driver.login("new", drive::Driver::Landing::Backdrop);
        driver.editPlayer([](server::Player& player) { player.stages.front().isPass = true; });
        guideState.HELP_INDEXT = from;
        Director::get().replaceScene(Routes::townScene());

        listen(talksBeforeList);
        driver.run("expect HelpLayer\ntap 领取奖励\nexpect AwardShow\nwait 1");
        driver.run("tap AwardShow>btn_ok\ngone AwardShow");
        while (driver.wait(1), StoryTalkLayer::isPlaying()) driver.tap("480,200");
        listen(talksInList);
        driver.run("tap closeBtn\ngone NewTaskLayer");
        listen(talksAfterList);
        driver.run("tap btn_function\nwait 1");
        EXPECT_EQ(guideState.HELP_INDEXT, from + 2);
        EXPECT_TRUE(
            driver.expect("HelpLayer").as<HelpLayer>()->hole().contains(driver.locate("FunctionBar>Image_3[1]")));
    }
}

TEST_F(ShellsTest, TheOlderMenuGatesItsEntries) {
    Director::get().replaceScene(std::make_unique<MainScene>());
    driver.run("wait 0.5\ntap 竞技\nexpect 此功能8级开放!\ngone TipsWindow");
    const Node* arena = driver.scene().find("竞技");
    EXPECT_NE(arena->color(), Color::White);
    // The arena pointer is held across the level gain, so the entry has to be recoloured in place;
    // a rebuilt menu would leave the pointer stale.
    driver.run("give exp 3300");
    EXPECT_EQ(arena->color(), Color::White);
}

TEST_F(ShellsTest, AConfirmationCountsOnceAndOnlyItsButtonsCloseIt) {
    std::string calls;
    ConfWindow::create(&hub(), {.callYes = [&] { calls += "yes "; }, .callNo = [&] { calls += "closed"; }});
    // A tap beside the window must leave it open, or btn_yes could not be located next.
    driver.tap("20,320");
    // The position is taken once, so the second tap needs no button to be found and lands while
    // the window is closing.
    const Vec2 yes = driver.locate("btn_yes");
    driver.tapAt(yes);
    driver.tapAt(yes);
    EXPECT_EQ(calls, "yes ");
    driver.run("gone ConfWindow");
    // callNo runs when the window has gone, even after a yes, so it acts as the notice of closing.
    EXPECT_EQ(calls, "yes closed");
}

}  // namespace
}  // namespace salient
