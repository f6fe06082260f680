/*
 * Checks the tutorial and the weak guides from three sides: the counters in guideState, the
 * progress the server keeps, and the layers that hold or pass on touches. HelpLogic decides
 * whether a guide applies, HelpLayer shows a step and reports it, and a restart followed by a
 * login reveals what the server really stored. Edits to the server's player reach the client only
 * after a short wait, so the tests wait before they ask HelpLogic again.
 */
#include <gtest/gtest.h>

#include "base/Error.h"
#include "client/Com/EventHelper.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerState.h"
#include "client/Global/RunState.h"
#include "client/Global/Settings.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Guide/HelpLayer.h"
#include "client/Widget/Guide/StoryTalkLayer.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "common/Data/DataManager.h"
#include "server/Game/Awards.h"
#include "server/Game/Items.h"
#include "server/Game/Player.h"
#include "server/Game/Roles.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

// Logs a new player in for each test. Steps are shown through the one slot help, and taps counts
// how often the guide's own tap callback ran.
class GuideTest : public testing::Test {
protected:
    GuideTest() { logIn(); }

    void logIn() {
        driver.login("new", drive::Driver::Landing::Backdrop);
        driver.wait(0.2);
    }
    void logInAgain() {
        // Gives a report that was just sent time to go out; the restart would otherwise compete
        // with it.
        driver.wait(0.2);
        driver.restart();
        logIn();
    }
    HelpLayer* show(int step, int subStep, GuidePoint point = {}) {
        help.show({.cue = cueAt(step, subStep), .point = point, .parent = &driver.scene(), .onTap = [&] { ++taps; }});
        return help.operator->();
    }

    drive::Driver driver;
    HelpSlot help;
    int taps = 0;
};

TEST_F(GuideTest, AnEarlyReportSurvivesARestartAndItsReplyLeavesTheCountersAlone) {
    NetworkManager::sendMaidian(11050);
    HelpLayer::save();
    // Set back by hand so that a reply which wrote to the counters would show up in the check
    // below.
    guideState.HELP_INDEXT = 0;
    show(1, 3);
    driver.wait(0.2);
    EXPECT_EQ(std::pair(guideState.HELP_INDEXT, guideState.HELP_LOCALINDEXT), std::pair(0, 3));
    EXPECT_TRUE(HelpLogic::getHelpIsPass(1));

    // After a new login the index comes from the server, while the local sub-step starts again at
    // 0.
    logInAgain();
    EXPECT_EQ(std::pair(guideState.HELP_INDEXT, guideState.HELP_LOCALINDEXT), std::pair(1, 0));
}

TEST_F(GuideTest, AReportThatIsLostReachesTheServerAfterTheReconnect) {
    driver.run("server drop NewGuideRequest");
    HelpLayer::save();
    // Confirming the message box leads to the reconnect, after which the lost report is sent
    // again.
    driver.run("tap 确定\nwait 1");
    // Used here to read the server's player, not to change him. The list must hold exactly one
    // step, so the repeated report may not be entered twice.
    driver.editPlayer([](server::Player& player) {
        EXPECT_EQ(player.state<server::GuideProgress>().steps, std::vector{int{Lesson::FirstStage}});
    });
}

TEST_F(GuideTest, SkippingEndsTheTutorialAndThenTheWeakGuides) {
    guideState.HELP_INDEXT = 12;
    // In the middle of the tutorial a weak guide does not apply, whatever the player holds.
    EXPECT_FALSE(HelpLogic::getLocalHelpIsAction(WeakGuide::Robbery));
    driver.run("server cut NewGuideRequest");  // Only the first report gets through.
    HelpLogic::skip();
    logInAgain();
    // The index jumps from 12 to 30 on the strength of the one report that arrived, so skipping
    // must not depend on a report for each remaining step.
    EXPECT_EQ(guideState.HELP_INDEXT, 30);
    EXPECT_TRUE(HelpLogic::getLocalHelpIsAction(WeakGuide::Robbery));
    // An id that belongs to no guide gives an empty answer.
    EXPECT_FALSE(HelpLogic::getLocalHelpIsAction(1000));

    // The tutorial is over by now, so this second skip acts on the weak guides.
    HelpLogic::skip();
    EXPECT_FALSE(HelpLogic::getLocalHelpIsAction(WeakGuide::Robbery));
    logInAgain();
    for (int guide = WeakGuide::First; guide <= WeakGuide::Last; ++guide) EXPECT_TRUE(HelpLogic::getHelpIsPass(guide));
}

TEST_F(GuideTest, AReportedWeakGuideStopsApplyingAtOnce) {
    guideState.HELP_INDEXT = Lesson::Last;
    ASSERT_TRUE(HelpLogic::getLocalHelpIsAction(WeakGuide::Robbery));
    HelpLayer::save(WeakGuide::Robbery);
    // Asked without a wait: the guide is ruled out on the client before the server can answer. The
    // tutorial index must not take over the weak guide's number.
    EXPECT_FALSE(HelpLogic::getLocalHelpIsAction(WeakGuide::Robbery));
    EXPECT_EQ(guideState.HELP_INDEXT, Lesson::Last);
}

TEST_F(GuideTest, WeakGuidesFollowWhatThePlayerHolds) {
    guideState.HELP_INDEXT = Lesson::Last;
    EXPECT_FALSE(HelpLogic::getLocalHelpIsAction(WeakGuide::AutoPlay));
    // Being on a map is not enough; the guide appears once the level is raised on the client
    // below.
    runState.PLAY_MAPID = 5;
    EXPECT_FALSE(HelpLogic::getLocalHelpIsAction(WeakGuide::AutoPlay)) << "auto-play opens later";
    playerState().player.level = 4;
    EXPECT_TRUE(HelpLogic::getLocalHelpIsAction(WeakGuide::AutoPlay)) << "a new player has tickets";

    const struct {
        int guide;
        const char* gift;
        int slot;
    } cases[] = {
        {WeakGuide::Compose, "1,40031,1|1,40032,1|1,40033,1", 0},
        {WeakGuide::CommanderEquip, "1,30203,1", 3},
    };
    for (const auto& [guide, gift, slot] : cases) {
        // Asked before the gift as well, to prove that the gift is what makes the guide apply.
        EXPECT_FALSE(HelpLogic::getLocalHelpIsAction(guide)) << guide;
        driver.editPlayer([awards = gift](server::Player& player) { server::grant(player, awards); });
        driver.wait(0.5);
        const auto subject = HelpLogic::getLocalHelpIsAction(guide);
        ASSERT_TRUE(subject) << guide;
        EXPECT_EQ(subject->slot, slot) << guide;
    }
}

TEST_F(GuideTest, WeakGuidesPointAtWhatCanBeImproved) {
    using server::Player;
    guideState.HELP_INDEXT = Lesson::Last;
    const Id soldierID = PlayerInfo::state.formationGridSnapList.back().soldierID;
    const int ownTroop = PlayerInfo::findCard(soldierID)->tempID;
    constexpr int kNewTroop = 102, kEquipment = 11001, kPlenty = 50, kLastCurrency = 3;
    const int bodyPart = DataManager::getEquipByTemp(kEquipment)->integer("bodypart");
    // Supplies coins and materials in plenty beforehand, so that in each case below just the one
    // listed change is lacking. Materials with an id up to kLastCurrency are left out.
    driver.editPlayer([](Player& player) {
        server::grant(player, server::coins(1'000'000));
        for (const Row* material : DataManager::getTempData("MaterialTemp")) {
            const int id = material->integer("tempID");
            if (id > kLastCurrency) server::grant(player, server::goods(id, kPlenty));
        }
    });

    const auto wearLevelledItem = [=](Player& player) {
        GoodsSnap item = server::makeItem(kEquipment);
        item.level = 10;
        server::wear(player, *player.findSoldier(soldierID), bodyPart, item);
    };
    const auto fragmentsOf = [=](int troop) {
        return [=](Player& player) { server::grant(player, server::troopFragments(troop, kPlenty)); };
    };
    const auto earnRank = [](Player& player) {
        server::gainExp(player, 100'000);
        server::grant(player, server::merit(100'000));
    };
    // The cases run in order on the same player and their changes add up. A change that also set
    // off the guide of a later case would fail that case's first check. An empty subject means
    // that the guide names no soldier, slot or troop.
    const struct {
        int guide;
        std::function<void(Player&)> change;
        GuideSubject subject;
    } cases[] = {
        {WeakGuide::Advance, [=](Player& player) { player.findSoldier(soldierID)->level = 10; }, {soldierID}},
        {WeakGuide::StarUp, fragmentsOf(ownTroop), {soldierID}},
        {WeakGuide::EquipAdvance, wearLevelledItem, {soldierID, bodyPart}},
        {WeakGuide::Recruit, fragmentsOf(kNewTroop), {.tempID = kNewTroop}},
        {WeakGuide::CommanderSkill, [](Player& player) { player.leaders.front().skillPoint = 1; }, {}},
        {WeakGuide::Promotion, earnRank, {}},
    };
    for (const auto& [guide, change, expected] : cases) {
        // Lets the preceding edit reach the client; for the first case that is the supply of coins
        // and materials.
        driver.wait(0.5);
        EXPECT_FALSE(HelpLogic::getLocalHelpIsAction(guide)) << guide;
        driver.editPlayer(change);
        driver.wait(0.5);
        const auto subject = HelpLogic::getLocalHelpIsAction(guide);
        ASSERT_TRUE(subject) << guide;
        EXPECT_EQ(std::tie(subject->soldierID, subject->slot, subject->tempID),
                  std::tie(expected.soldierID, expected.slot, expected.tempID))
            << guide;
    }
    // After all six changes the guide chosen first is Advance.
    EXPECT_EQ(HelpLogic::firstWeakGuide(), WeakGuide::Advance);
}

TEST_F(GuideTest, EveryRowShowsAndKeepsItsWordsOnTheScreen) {
    // Starts again on a 4:3 screen, where the layout has less width for its height than on the 960
    // by 640 one.
    driver.restart({.size = {1024, 768}});
    logIn();
    for (const Row* row : DataManager::getTempData("newGuide")) {
        show(row->integer("stepNumber"), row->integer("stepNumberTwo"));
        // Rows without words are still shown, which proves that they can be, but there is no text
        // to measure.
        if (row->text("talkWords").empty()) continue;
        const Rect words = driver.expect(row->text("talkWords")).worldBounds();
        const Rect screen = Director::get().visibleRect();
        // Two opposite corners are enough for an upright rectangle: if both are inside, so is the
        // rest.
        EXPECT_TRUE(screen.contains(words.origin) && screen.contains(words.at(Anchor::TopRight)));
    }
}

TEST_F(GuideTest, AMissingRowIsReportedAndTrapsNobody) {
    const base::QuietReports quiet;
    show(77, 1);
    EXPECT_EQ(base::takeReports().size(), 1u);
    Director::get().touches().press({300, 300});
    // Without a row there is no target to tap, so a layer that claimed touches would lock the
    // player in.
    EXPECT_EQ(std::ranges::count(Director::get().touches().claimants(), help.operator->()), 0);
}

TEST_F(GuideTest, AGainShinesBeforeItIsVeiledThoughTheGuideHoldsAtOnce) {
    show(Lesson::FirstReward, 1, GuidePoint({400, 100}));
    const Node& veil = driver.expect("CircleCoverLayer");
    // The veil starts out transparent so the gain can be seen, yet the guide claims touches from
    // the first moment.
    EXPECT_EQ(veil.opacity(), 0);
    Director::get().touches().press({300, 300});
    EXPECT_EQ(std::ranges::count(Director::get().touches().claimants(), help.operator->()), 1);
    driver.wait(2);
    EXPECT_EQ(veil.opacity(), 255);
}

TEST_F(GuideTest, TheGuideMakesWayForAMessageBoxUnlessItPointsThereAndThenItIsSkippedAtOnce) {
    show(1, 1);
    TipsWindow::create({.style = TipsWindow::Style::Ok});
    driver.wait(1);
    driver.tap("确定");
    driver.wait(1);
    // The tap went to the box alone and did not count as a tap on the guide behind it.
    EXPECT_EQ(taps, 0);

    bool cancelled = false;
    TipsWindow* box =
        TipsWindow::create({.style = TipsWindow::Style::OkCancel, .callBackCle = [&] { cancelled = true; }});
    // create gives null while another box is open, so this also shows that the first one has
    // closed.
    ASSERT_TRUE(box);
    driver.wait(0.5);
    show(15, 3, box->buttonOk());
    driver.wait(1);
    driver.tap("取消");
    driver.wait(1);
    // The guide points at the other button and keeps the touch from reaching this one.
    EXPECT_FALSE(cancelled);
    driver.tap("helpJumpButton");
    // No wait after the skip: the guide must let go of touches at once for this tap to reach the
    // box.
    driver.tap("取消");
    driver.wait(1);
    EXPECT_TRUE(cancelled);
    EXPECT_TRUE(HelpLogic::isBeyond(Lesson::Last));
}

TEST_F(GuideTest, ATalkComesBeforeTheGuideAndAlwaysAnnouncesItsEnd) {
    int ended = 0;
    EventHelper::addListener(&driver.scene(), Constant::Event::NET_TALK_OVER, [&] { ++ended; });
    show(1, 1);
    driver.scene().emplace<StoryTalkLayer>(1, true);
    for (int i = 0; i < 4; ++i) {
        driver.wait(0.1);
        // i / 3 is 0 for the first three rounds and 1 for the fourth. Three taps carry the talk to
        // its end, and the fourth is the one that reaches the guide.
        EXPECT_EQ(ended, i / 3);
        if (ended > 0) driver.wait(0.4);
        driver.tapAt({480, 320});
    }
    EXPECT_EQ(taps, 1);
    // Passing true as the second argument keeps the talk out of the record of played ones.
    EXPECT_FALSE(StoryTalkLayer::wasPlayed(1));

    Tool::setStringForKey("talkIDGroup", "12,15");
    // The list is compared by whole numbers, so 5 is not found inside "15".
    EXPECT_FALSE(StoryTalkLayer::wasPlayed(5));
    const base::QuietReports quiet;
    driver.scene().emplace<StoryTalkLayer>(99999);
    EXPECT_EQ(base::takeReports().size(), 1u);
    driver.wait(0.1);
    // A talk that has no data is reported once and still announces its end; a listener waiting for
    // that event would otherwise wait forever.
    EXPECT_EQ(ended, 2);
    EXPECT_TRUE(StoryTalkLayer::wasPlayed(15));
}

TEST_F(GuideTest, ThePageIsFoundPastAMarqueeWithItsTag) {
    struct Page : Node, GuideHost {};
    // With no page in the scene, page() still returns a usable object, whose answer is false.
    EXPECT_FALSE(GuideHost::page().showLocalHelpLayer(Cue::AdvanceCard));
    // Carries the page tag but is no GuideHost, and its order of -1 puts it ahead of the real
    // page. A search that stopped at the first tag would find this node.
    driver.scene().add(std::make_unique<Node>(), -1, GuideHost::kPageTag);
    Page* page = driver.scene().add(std::make_unique<Page>(), 0, GuideHost::kPageTag);
    EXPECT_EQ(&GuideHost::page(), page);
}

}  // namespace
}  // namespace salient
