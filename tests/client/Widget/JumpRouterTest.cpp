/*
 * Checks how jump texts are parsed and what following a target does for each kind of caller.
 * Parsing needs no client, whereas following is judged by its effect: whether the Director has a
 * next scene, and which layer lies on top of the current one. The result depends on target and
 * caller together, so neither can be tested alone.
 */
#include "client/Widget/JumpRouter.h"

#include <gtest/gtest.h>

#include "client/Global/TaskRow.h"
#include "client/Widget/Transition/CloudLoading.h"
#include "client/Widget/Transition/Loading.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

using enum JumpCaller;
using Target = GetWay::Target;

TEST(JumpRouter, PairsTextsWithTheEntriesThatAreNotEmpty) {
    // Empty entries are dropped before pairing, so "102,3" goes to the second text although it
    // stands third, and the last text gets no target. Of "101,5,9" the first two numbers count.
    EXPECT_EQ(JumpRouter::orderData("甲|乙|丙", "101,5,9||102,3|"),
              (std::vector<GetWay>{{"甲", Target{101, 5}}, {"乙", Target{102, 3}}, {"丙", {}}}));
    // One number alone makes no target.
    EXPECT_EQ(JumpRouter::orderData("甲|乙", "102"), (std::vector<GetWay>{{"甲", {}}, {"乙", {}}}));
    EXPECT_TRUE(JumpRouter::orderData("", "102,3").empty());
    EXPECT_TRUE(JumpRouter::orderData("暂未放出", "").empty());
}

TEST(JumpRouter, EachCallerGetsItsOwnWayOfOpening) {
    drive::Driver driver;
    driver.login("veteran", drive::Driver::Landing::Backdrop);
    // Names the effect of a jump. The order matters: clouds are also a new scene and would pass
    // for "direct" if that were asked first.
    const auto outcome = [&](Target target, JumpCaller caller) -> std::string {
        // Lets the previous jump finish before the scene is replaced, so no transition is left
        // over to be mistaken for this one's.
        driver.wait(3);
        driver.showEmptyScene();
        if (!JumpRouter::follow({"", target}, caller)) return "nothing";
        if (dynamic_cast<CloudLoading*>(Director::get().nextScene())) return "clouds";
        if (Director::get().nextScene() != &driver.scene()) return "direct";
        return dynamic_cast<Loading*>(driver.scene().children().back()) ? "covered" : "overlay";
    };
    const struct {
        Target target;
        JumpCaller caller;
        const char* expected;
    } cases[] = {
        {{102, 7}, GetWayWindow, "clouds"},    {{102, 7}, TaskList, "nothing"},
        {{102, 111}, GetWayWindow, "direct"},  {{102, 111}, TaskTracker, "covered"},
        {{102, 126}, TaskList, "direct"},      {{102, 126}, TroopWays, "nothing"},
        {{102, 110}, GetWayWindow, "overlay"}, {{102, 999}, TaskList, "nothing"},
        {{101, 1}, GetWayWindow, "direct"},    {{101, 1}, TaskTracker, "covered"},
        {{1, 1}, GetWayWindow, "nothing"},     {{1, 1}, TroopWays, "direct"},
        {{102, 114}, OlderHelper, "covered"},  {{102, 126}, OlderHelper, "nothing"},
    };
    for (const auto& [target, caller, expected] : cases) {
        EXPECT_EQ(outcome(target, caller), expected) << target.type << "," << target.id << " by " << int(caller);
    }
}

TEST(JumpRouter, ALockedTargetSaysWhyAndOpensNothing) {
    drive::Driver driver;
    driver.login("new", drive::Driver::Landing::Backdrop);
    EXPECT_FALSE(JumpRouter::jumpToStage(1203, GetWayWindow));
    driver.expect("关卡尚未开启");
    EXPECT_FALSE(JumpRouter::jump_logic(104, GetWayWindow));
    driver.expect("此功能*级开放!");
    // Neither refusal has started a scene change; both only showed their message.
    EXPECT_EQ(Director::get().nextScene(), &driver.scene());

    // A task may be about a stage some way ahead: it leads to the last open one.
    EXPECT_TRUE(JumpRouter::follow(TaskRow{.jumpStage = 9}, TaskList));
    // Stage 9 is not open to a new player either, but the jump goes ahead with another stage.
    EXPECT_NE(Director::get().nextScene(), &driver.scene());
}

}  // namespace
}  // namespace salient
