/*
 * Sends presses and releases through the director's touch dispatcher and compares the log of
 * letters that listeners leave behind. A small letter is a touch begun, a capital one ended and a
 * dash one cancelled, so a string shows both who was reached and in which order. Scene changes
 * take effect in director.step, while tap delivers its events at once.
 */
#include "tests/engine/Stage.h"

namespace engine {
namespace {

class TouchTest : public Stage {
protected:
    /// Claims every touch, and notes its letter: small when the touch begins, capital when it ends.
    TouchHandlers noting(char letter, bool swallow = false) {
        // Returning true from began claims the touch, and the claim is what brings the later ended
        // or cancelled call.
        return {.swallow = swallow,
                .began = [=, this](const Touch&) { return log += letter, true; },
                .ended = [=, this](const Touch&) { log += static_cast<char>(std::toupper(letter)); },
                .cancelled = [this](const Touch&) { log += '-'; }};
    }
    Node* listener(Node& parent, char letter, int z = 0, bool swallow = false) {
        Node* node = parent.add(std::make_unique<Node>(), z);
        node->listenToTouches(noting(letter, swallow));
        return node;
    }
    std::string tap() {
        director.touches().press({1, 1});
        director.touches().release({1, 1});
        // Taking the log also empties it, so each tap is compared by itself.
        return std::exchange(log, {});
    }

    std::string log;
};

TEST_F(TouchTest, GoesFromFrontToBackUntilSwallowed) {
    // Global Z does not count for touches: z stays behind e, which swallows the touch before z can
    // hear it.
    listener(*scene, 'z', -1)->setGlobalZ(99);
    Node* parent = listener(*scene, 'd');
    listener(*parent, 'e', -1, /*swallow=*/true);
    // A hidden listener is still called, unlike the hidden barrier in the next test.
    listener(*parent, 'c')->setVisible(false);
    listener(*scene, 'b');
    director.touches().addFixed(Owner::none(), -128, noting('a'));
    EXPECT_EQ(tap(), "abcdeABCDE");
}

TEST_F(TouchTest, HiddenBarrierLetsTouchesThrough) {
    listener(*scene, 'a');
    Node* barrier = scene->emplace<Node>();
    barrier->swallowTouches();
    EXPECT_EQ(tap(), "");
    barrier->setVisible(false);
    EXPECT_EQ(tap(), "aA");
}

TEST_F(TouchTest, HandlerMayRemoveItselfAndOtherClaimants) {
    listener(*scene, 'a');
    // Without a began handler the touch is claimed as well. This node is in front and ends first,
    // so the other is gone before it could note its A.
    scene->emplace<Node>()->listenToTouches({.ended = [this](const Touch&) { scene->removeAllChildren(); }});
    EXPECT_EQ(tap(), "a");
    director.step();
    EXPECT_EQ(tap(), "");
}

TEST_F(TouchTest, SceneChangeCancelsTheTouch) {
    listener(*scene, 'a');
    director.touches().press({});
    director.pushScene(std::make_unique<Scene>());
    director.step();
    director.touches().release({});
    // The cancellation ends the claim, so the later release adds nothing.
    EXPECT_EQ(log, "a-");
}

TEST_F(TouchTest, TheSecondHalfOfADoubleTapReachesOnlyWhatTheFirstHasHit) {
    const auto pause = [this](float seconds) { director.stepFor(seconds); };
    listener(*scene, 'b', 0, /*swallow=*/true);
    EXPECT_EQ(tap() + tap(), "bBbB");

    Node* box = listener(*scene, 'x', 1, /*swallow=*/true);
    // The tap before this one hit b, so x is reached but cancelled. After 0.2 s this still holds,
    // after 0.4 s no longer.
    EXPECT_EQ(tap(), "x-");
    pause(0.2f);
    EXPECT_EQ(tap(), "x-");
    pause(0.2f);
    // What was lost has not prolonged it.
    EXPECT_EQ(tap(), "xX");

    box->removeFromParent();
    pause(0.1f);
    EXPECT_EQ(tap(), "b-");
    pause(0.3f);
    // 0.4 s after the last full tap the wait would be over, but closePlace starts it anew.
    director.touches().closePlace();
    EXPECT_EQ(tap(), "b-");

    pause(0.4f);
    Node* barrier = scene->emplace<Node>();
    barrier->swallowTouches();
    // A tap that a bare barrier has swallowed starts no wait, so b answers 0.1 s later.
    EXPECT_EQ(tap(), "");
    barrier->removeFromParent();
    pause(0.1f);
    EXPECT_EQ(tap(), "bB");
}

TEST_F(TouchTest, HitTestFollowsRotationAndSurvivesScaleZero) {
    Node* node = scene->emplace<Node>();
    node->setSize({100, 10});
    node->setRotation(90);
    // Positive angles turn clockwise: the local point (90, 5) lands at (5, -90).
    EXPECT_TRUE(node->hitTest({5, -90}));
    EXPECT_FALSE(node->hitTest({90, 5}));
    // A scale of zero has no inverse, so the test must answer no instead of dividing by it.
    scene->setScale(0);
    EXPECT_FALSE(node->hitTest(node->worldPosition()));
}

}  // namespace
}  // namespace engine
