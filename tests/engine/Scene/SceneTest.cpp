/*
 * Drives a director frame by frame and compares the order of scene callbacks with an expected
 * string. Scenes add their name with "+" on entering, "!" when the transition has finished and "-"
 * on leaving. The fixture starts with "a" running and the log emptied, so a test reads just what
 * its own changes cause.
 */
#include <gtest/gtest.h>

#include "base/Error.h"
#include "engine/Scene/Director.h"
#include "engine/Scene/Transitions.h"

namespace engine {
namespace {

/// Writes down what it hears.
class LoggingScene : public Scene {
public:
    LoggingScene(std::string name, std::string& log) : log_(log) { setName(std::move(name)); }

private:
    void onEnter() override { log_ += name() + "+ "; }
    void onEnterTransitionFinish() override { log_ += name() + "! "; }
    void onExit() override { log_ += name() + "- "; }
    std::string& log_;
};

class SceneTest : public testing::Test {
protected:
    SceneTest() {
        director.replaceScene(scene("a"));
        stepAndTakeLog();
        root = director.runningScene();
    }
    std::unique_ptr<Scene> scene(std::string name) { return std::make_unique<LoggingScene>(std::move(name), log); }
    std::string stepAndTakeLog() {
        director.step();
        return std::exchange(log, {});
    }

    // Scenes write here through a reference, so it is declared before the director and outlives
    // it.
    std::string log;
    Director director;
    Ref<Scene> root;
};

// Both changes fall in one frame: the stack becomes a, b and then a, c. As "b" was replaced before
// the frame, it is not entered at all. The last scene cannot be popped.
TEST_F(SceneTest, ChangesWaitForTheFrameAndOnlyTheOutcomeShows) {
    director.pushScene(scene("b"));
    director.replaceScene(scene("c"));
    EXPECT_EQ(log, "");
    EXPECT_EQ(stepAndTakeLog(), "a- c+ c! ");
    director.popScene();
    EXPECT_EQ(stepAndTakeLog(), "c- a+ a! ");
    EXPECT_THROW(director.popScene(), base::Error);
}

TEST_F(SceneTest, TransitionRunsBothScenesUntilFinished) {
    auto transition = std::make_unique<TransitionByOrder>([this] { log += "begun "; }, true);
    // Taken before the move below, which hands the transition over to the director.
    const Ref<Transition> open = transition.get();
    director.replaceScene(scene("b"), std::move(transition));
    EXPECT_EQ(stepAndTakeLog(), "b+ begun ");
    director.stepFor(5);
    EXPECT_TRUE(root->isRunning());
    open->finish();
    EXPECT_EQ(stepAndTakeLog(), "a- b! ");
    EXPECT_FALSE(root);
}

// The second change first completes the running fade ("a- b!"), and only then does "c" enter. A
// fade of zero length finishes within the same 0.1 seconds, and events are enabled again
// afterwards.
TEST_F(SceneTest, NewChangeCutsATransitionShortAndAFadeOfNoTimeFinishes) {
    director.replaceScene(scene("b"), transition::fadeUp(10));
    director.step();
    director.replaceScene(scene("c"), transition::fade(0));
    director.stepFor(0.1f);
    EXPECT_EQ(log, "b+ a- b! c+ b- c! ");
    EXPECT_TRUE(director.events().isEnabled());
}

// The Ref turns false at removal, yet the node can still be used until the step; after that,
// access throws.
TEST_F(SceneTest, RemovedNodeLivesUntilTheFrameEnds) {
    const Ref<Node> node = root->emplace<Node>();
    const Ref<Node> child = node->emplace<Node>();
    node->removeFromParent();
    EXPECT_FALSE(child);
    EXPECT_NO_THROW(child->setTag(1));
    director.step();
    EXPECT_THROW(child->setTag(1), base::Error);
}

// The timer adds 1 and the event 10, so 11 shows that each ran once under the pushed scene.
TEST_F(SceneTest, CallbacksEndWithTheirOwnerButNotUnderAPushedScene) {
    int calls = 0;
    Node* owner = root->emplace<Node>();
    director.scheduler().every(owner, 1, [&] { ++calls; });
    director.events().listen(owner, "ping", [&](const std::any&) { calls += 10; });
    director.pushScene(scene("b"));
    director.stepFor(1);
    director.events().dispatch("ping");
    EXPECT_EQ(calls, 11);

    owner->removeFromParent();
    director.events().dispatch("ping");
    director.stepFor(2);
    EXPECT_EQ(calls, 11);
    EXPECT_EQ(director.scheduler().size() + director.events().size(), 0u);
}

TEST_F(SceneTest, RealTimeIgnoresTheGameSpeedAndAThrowEndsOnlyItsCallback) {
    const base::QuietReports quiet;
    int game = 0;
    int real = 0;
    director.scheduler().setTimeScale(3);
    director.scheduler().after(root, 0, [] { base::fail("boom"); });
    director.scheduler().every(root, 1, [&] { ++game; });
    director.scheduler().every(
        root, 1, [&] { ++real; }, TimeBase::Real);
    // Two seconds at speed 3 make 6 game calls and 2 real ones.
    director.stepFor(2);
    EXPECT_EQ(std::pair(game, real), std::pair(6, 2));
    EXPECT_EQ(base::takeReports(), std::vector<std::string>{"boom"});
}

TEST_F(SceneTest, LookupPrefersTheNearestThenTheLowest) {
    const auto named = [](Node* parent, const char* name, int z) {
        Node* node = parent->add(std::make_unique<Node>(), z, 7);
        node->setName(name);
        return node;
    };
    Node* panel = named(root.get(), "panel", 5);
    Node* inner = named(panel, "bg", 0);
    Node* outer = named(root.get(), "bg", 9);
    // The direct child wins although "panel", whose own "bg" is deeper, has the lower z.
    EXPECT_EQ(root->find("bg"), outer);
    EXPECT_EQ(root->find("panel/bg"), inner);
    EXPECT_EQ(root->child(7), panel);
    outer->setZ(1);
    EXPECT_EQ(root->child(7), outer);
    EXPECT_THROW(root->find<Scene>("bg"), base::Error);
}

TEST(View, DesignAreaCoversTheScreen) {
    // The scale is the larger of 1920/960 = 2 and 1080/640, so 1080/2 = 540 of the 640 points are
    // visible, with (640 - 540)/2 = 50 cut below.
    EXPECT_EQ(Director({960, 640}, {1920, 1080}).visibleRect(), Rect(0, 50, 960, 540));
}

}  // namespace
}  // namespace engine
