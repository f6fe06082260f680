/*
 * Steps a particle system through emission, its end, a restart and its removal. The rate of 100 a
 * second gives 10 particles after 0.1 s, and the count of 15 caps the 30 that the full duration
 * would allow. The Ref turns empty once the node is gone.
 */
#include "engine/Particle/ParticleSystem.h"

#include <gtest/gtest.h>

#include "engine/Scene/Director.h"

namespace engine {
namespace {

TEST(ParticleSystem, EmitsForItsDurationWithinItsCountAndCanStartAgain) {
    Director director;
    director.replaceScene(std::make_unique<Scene>());
    director.step();
    ParticleSettings settings;
    settings.count = 15;
    settings.rate = 100;
    settings.duration = 0.3f;
    const Ref<ParticleSystem> system = director.runningScene()->emplace<ParticleSystem>(settings);

    director.stepFor(0.1f);
    EXPECT_NEAR(system->particleCount(), 10, 1);
    director.stepFor(0.3f);
    EXPECT_EQ(system->particleCount(), 15U);
    EXPECT_FALSE(system->isActive());

    system->restart();
    system->removeWhenDone();
    EXPECT_EQ(system->particleCount(), 0U);
    director.stepFor(1);
    // Emission is over, but removal waits until the last particle has died.
    EXPECT_TRUE(system);
    director.stepFor(0.3f);
    EXPECT_FALSE(system);
}

}  // namespace
}  // namespace engine
