/*
 * Runs effects on a bare stage by stepping the director through fixed times, then looks at what
 * can be seen of them: a node's position, the quads that were drawn, or whether the effect still
 * exists. The parsing of a shock's duration is checked without any stage.
 */
#include <gtest/gtest.h>

#include "client/Effect/EffectAnimation.h"
#include "client/Effect/EffectManager.h"
#include "client/Effect/ScrollingBackground.h"
#include "tests/engine/Stage.h"

namespace salient {
namespace {

using EffectsTest = engine::Stage;

TEST_F(EffectsTest, ASecondShakeCarriesOnFromTheFirstAndEndsWhereThatBegan) {
    Node* node = scene->emplace<Node>();
    node->setPosition(100, 100);
    EffectManager::Shake(node);
    director.stepFor(0.04f);
    EXPECT_EQ(std::abs(node->x() - 100), 8);
    director.stepFor(0.16f);

    // The node may be off its place by now, yet it has to end at 100, 100, even though its actions
    // are stopped.
    EffectManager::Shake(node, 0.35f, 5);
    node->stopAllActions();
    director.stepFor(0.25f);
    EXPECT_FALSE(EffectManager::isShaking(node));
    EXPECT_EQ(node->position(), Vec2(100, 100));

    // Stepping on after the removal must not touch the node that has gone.
    EffectManager::Shake(node);
    node->removeFromParent();
    director.stepFor(1);
}

TEST_F(EffectsTest, AShockWithoutANumberLastsTheUsualTime) {
    EXPECT_FLOAT_EQ(EffectManager::shockSeconds("0.3s"), 0.3f);
    // A leading digit is not enough: "1x" falls back to 0.5 just like "long".
    for (const char* text : {"s", "long", "1x"}) EXPECT_FLOAT_EQ(EffectManager::shockSeconds(text), 0.5f);
}

TEST_F(EffectsTest, ABackgroundNeverShowsAGapInEitherDirectionAtAnyScale) {
    using Direction = ScrollingBackground::Direction;
    for (const Direction direction : {Direction::Left, Direction::Right}) {
        auto* background = scene->emplace<ScrollingBackground>(
            std::vector<ScrollingBackground::Item>{{"fx/dot.png", 900}}, Size{500, 200}, direction);
        background->ActionMove();
        std::set<float> edges;
        for (int frame = 0; frame < 100; ++frame) {
            director.step();
            engine::Renderer renderer;
            renderer.begin({-2000, 0, 4000, 200});
            background->visit(renderer, {});
            renderer.finish();
            std::map<float, float> tiles;
            // Maps the left edge of each tile to its right edge, and the map sorts them from left
            // to right.
            for (const auto& quad : renderer.quads()) tiles[quad[0].position.x] = quad[2].position.x;
            float covered = 0;
            // Tiles of -100 to 300 and 300 to 700 take this from 0 to 300 and then 700. If the
            // second began at 310, it would stay at 300 and fail the check.
            for (const auto& [left, right] : tiles) covered = left <= covered ? std::max(covered, right) : covered;
            ASSERT_GE(covered, 500);
            edges.insert(tiles.begin()->first);
        }
        // A background that stood still would also pass the check for gaps, so this proves that it
        // moved.
        EXPECT_GT(edges.size(), 10U);
    }
}

TEST_F(EffectsTest, AFrameEffectRemovesItselfAndThenCallsBack) {
    for (const char* name : {"soldier_bullet", "tank_bullet", "tank_dead", "tank_dmg", "Mineboom"}) {
        const Ref<EffectAnimation> effect = scene->emplace<EffectAnimation>(name);
        bool wasGone = false;
        // The reference turns empty once the node is gone, so it doubles as the test for removal.
        effect->play([&] { wasGone = !effect; });
        director.stepFor(1.2f);
        EXPECT_TRUE(wasGone) << name;
    }
}

}  // namespace
}  // namespace salient
