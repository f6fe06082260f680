/*
 * Drives the town screen after a login and checks what the player sees: the parallax layers while
 * dragging, the poses of the buildings, the guide and the cost of a frame. Each test calls enter()
 * first with an account that fits, then acts through the driver and reads the scene tree or the
 * global state.
 */
#include <gtest/gtest.h>

#include "client/Global/HelpLogic.h"
#include "client/Global/LevelUp.h"
#include "client/Layer/Town/CurrentLayer.h"
#include "client/Widget/Geometry.h"
#include "engine/Render/Renderer.h"
#include "engine/Skeleton/Skeleton.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

class TownTest : public testing::Test {
protected:
    void enter(std::string_view account) {
        driver.login(account);
        driver.wait(1);
    }
    // A building's pose is the animation of its skeleton child, which has the tag 100.
    const std::string& poseOf(std::string_view building) {
        return driver.scene().find(building)->child<engine::Skeleton>(100)->animation();
    }

    drive::Driver driver;
};

TEST_F(TownTest, EveryLayerCoversTheScreenAtBothEnds) {
    enter("rookie");
    const Rect screen = VisibleRect::getVisibleRect();
    // The first drag runs from 80 to 880, towards one end. The second only takes that back, so a
    // third is needed to reach the other end.
    for (const float distance : {800.0f, -800.0f, -800.0f}) {
        driver.drag({480 - distance / 2, 400}, {480 + distance / 2, 400}, 0.1);
        for (const Node* node : driver.expect("NewMainLayer").children()) {
            if (!dynamic_cast<const ParallaxLayer*>(node)) continue;
            EXPECT_LE(node->worldBounds().left(), screen.left() + 0.01f);
            EXPECT_GE(node->worldBounds().right(), screen.right() - 0.01f);
        }
    }
    driver.run("state townShift -480");
}

TEST_F(TownTest, ARefreshDuringATapNeitherCutsItShortNorLeavesTheScreenCovered) {
    enter("rookie");
    driver.tap("panel_3");
    // Arrives while the tap's animation still plays. The building must stay in its move pose, and
    // the tap must still open its layer.
    EventHelper::sendEvent(Constant::Event::PLAYER_STATE_CHANGED);
    driver.wait(0.1);
    EXPECT_EQ(poseOf("panel_3"), "move");
    driver.expect("MailLayer");
}

TEST_F(TownTest, ABuildingOpensWithTheLevel) {
    enter("rookie");
    PlayerInfo::POP_LVUP_LAYER = false;
    EXPECT_EQ(poseOf("panel_6"), "lock");
    driver.run("give exp 3300");
    EXPECT_EQ(poseOf("panel_6"), "idle");
}

TEST_F(TownTest, TheBlackMarketAsksForItsLevelAndThenForVip) {
    enter("rookie");
    PlayerInfo::POP_LVUP_LAYER = false;
    driver.run(R"(drag 100 400 900 400 0.1
                  tap panel_2
                  expect 此功能19级开放!
                  gone TipsWindow
                  give exp 56000
                  tap panel_2
                  expect 黑市VIP9级开放解锁权!)");
}

TEST_F(TownTest, ANewPlayerIsLedToThePlaneAndCannotDragItOutOfSight) {
    enter("new");
    driver.run("repeat 3 tap 480,320");
    EXPECT_EQ(guideState.HELP_LOCALINDEXT, 4);
    const Vec2 plane = driver.locate("panel_7");
    // While the guide points at the plane the town must not follow the finger. The tap below uses
    // the place found before the drag, so it hits only if nothing has moved.
    driver.drag(plane, plane - Vec2{200, 0}, 0.1);
    driver.run("state townShift 0");

    driver.tapAt(plane);
    driver.expect("CloudLoading", 1);
}

TEST_F(TownTest, AFrameTakesFewDrawCalls) {
    enter("veteran");
    engine::Renderer renderer;
    renderer.begin(VisibleRect::getVisibleRect());
    Director::get().draw(renderer);
    renderer.finish();
    EXPECT_LE(renderer.drawCalls(), 40);
}

}  // namespace
}  // namespace salient
