/*
 * Runs actions, timers and callbacks on nodes of a live scene and checks where they end and in
 * which order they fire. Time passes only through director.step and stepFor, so an action that has
 * been run does nothing until the next step. The last test samples the easing curves directly and
 * needs no stage.
 */
#include "tests/engine/Stage.h"

namespace engine {
namespace {

using ActionTest = Stage;

TEST_F(ActionTest, WaitsOffStageAndRestsUnderAPushedScene) {
    auto loose = std::make_unique<Node>();
    loose->run(act::moveTo(1, {100, 0}));
    // Neither the 2 seconds off stage nor the 5 under the pushed scene count. Only the half second
    // on stage does, which brings x to 50 of 100.
    director.stepFor(2);
    Node* node = scene->add(std::move(loose));
    director.stepFor(0.5f);
    director.pushScene(std::make_unique<Scene>());
    director.stepFor(5);
    EXPECT_NEAR(node->x(), 50, 1);
    director.popScene();
    director.stepFor(1);
    EXPECT_EQ(node->x(), 100);
}

TEST_F(ActionTest, CallbackMayStopOrRemoveItsNode) {
    for (const auto end : {&Node::stopAllActions, &Node::removeFromParent}) {
        Node* node = scene->emplace<Node>();
        int calls = 0;
        // The first callback ends the very sequence that is calling it. The amounts 1, 10 and 100
        // show in the sum which callbacks ran: anything but 1 means that one outlived the stop or
        // the removal.
        node->run(act::sequence({act::call([&] { ++calls, (node->*end)(); }), act::call([&] { calls += 10; })}));
        node->delay(0, [&] { calls += 100; });
        EXPECT_EQ(calls, 0);
        director.stepFor(0.1f);
        EXPECT_EQ(calls, 1);
    }
}

TEST_F(ActionTest, LongFramesSkipNoStepAndKeepTheOrder) {
    director.scheduler().setTimeScale(60);
    std::string log;
    const auto note = [&](char mark) { return act::call([&log, mark] { log += mark; }); };
    scene->delay(0.03f, [&] { log += 'b'; });
    scene->run(note('a'));
    scene->run(act::repeat(act::sequence({act::delay(0.1f), act::spawn({note('c'), act::delay(0.1f)})}), 3));
    scene->every(0.01f, [&] { log += '.'; });
    for (int frame = 0; frame < 3; ++frame) director.step();
    // The three rounds of the repeat leave three c's with no point between them. The 0.01 second
    // timer leaves two points in three frames, not one for each interval that has passed.
    EXPECT_EQ(log, "abccc..");
}

TEST_F(ActionTest, RelativeMovesAddUpAndEasedOnesLandExactly) {
    Node* node = scene->emplace<Node>();
    node->run(act::moveBy(0.5f, {30, 0}));
    node->run(act::moveBy(0.3f, {0, 10}));
    // BackOut overshoots its target on the way, so the exact comparison below holds only if the
    // last step sets the end values themselves.
    node->run(act::spawn({act::scaleTo(0.4f, 0.7f), act::fadeTo(0.2f, 90)}).eased(Ease::BackOut));
    director.stepFor(1);
    EXPECT_NEAR((node->position() - Vec2(30, 10)).length(), 0, 0.01);
    EXPECT_EQ(std::pair(node->scaleX(), node->opacity()), std::pair(0.7f, 90));
    // Finished actions and timers must leave both lists, or they would pile up over a long game.
    EXPECT_EQ(director.scheduler().size() + director.actions().size(), 0u);
}

TEST_F(ActionTest, APulseIsStillSmoothAfterAMonth) {
    static constexpr float kMonth = 30 * 24 * 3600;
    Node* node = scene->emplace<Node>();
    node->run(act::forever(act::sequence({act::moveTo(0.5f, {60, 0}), act::moveTo(0.5f, {0, 0})})));
    director.step();
    // One frame now lasts a month. A float holding 2,592,000 seconds resolves only 0.25 s, so a
    // running total kept in one would make the movement jump.
    director.scheduler().setTimeScale(kMonth / Director::kFrameSeconds);
    director.step();
    director.scheduler().setTimeScale(1);
    float travelled = 0;
    for (int frame = 0; frame < 120; ++frame) {
        const float before = node->x();
        director.step();
        // 60 units in half a second are 2 units a frame, and 120 frames make the 240 expected
        // below.
        EXPECT_LT(std::abs(node->x() - before), 2.1f) << frame;
        travelled += std::abs(node->x() - before);
    }
    EXPECT_NEAR(travelled, 240, 5);
}

TEST_F(ActionTest, DetachedNodeKeepsItsActions) {
    Node* node = scene->emplace<Node>();
    node->run(act::moveTo(1, {10, 0}));
    director.stepFor(0.5f);
    // detach hands over ownership, and the new parent takes the node with its action half done.
    scene->emplace<Node>()->add(node->detach());
    director.stepFor(0.6f);
    EXPECT_EQ(node->x(), 10);
}

TEST(Ease, CurvesAreContinuousFromZeroToOne) {
    // Curves placed after ElasticInOut in the enumeration are not visited. Neighbouring samples
    // lie a thousandth apart, so a jump of more than 0.02 fails.
    for (int curve = 0; curve <= static_cast<int>(Ease::ElasticInOut); ++curve) {
        for (int i = 0; i < 1000; ++i) {
            EXPECT_NEAR(ease(Ease{curve}, i / 1000.0f), ease(Ease{curve}, (i + 1) / 1000.0f), 0.02) << curve;
        }
    }
    EXPECT_EQ(parseEase("backOut"), Ease::BackOut);
}

}  // namespace
}  // namespace engine
