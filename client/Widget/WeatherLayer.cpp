/*
 * Turns a weather code into at most one particle system at the top of the visible rectangle. The
 * engine's rain or snow preset is sized to the screen, and then some of its values are replaced.
 */
#include "client/Widget/WeatherLayer.h"

#include "base/Random.h"
#include "client/Widget/Geometry.h"
#include "engine/Particle/ParticleSystem.h"

namespace salient {
namespace {

using engine::ParticleSettings;

constexpr int kRain = 2;
constexpr int kSnow = 3;
constexpr int kRainOrSnow = 10;

ParticleSettings rain() {
    ParticleSettings settings = ParticleSettings::rain(VisibleRect::size());
    settings.count = 1000;
    settings.speed.middle = 650;
    settings.size.middle = 8;
    return settings;
}

ParticleSettings snow() {
    ParticleSettings settings = ParticleSettings::snow(VisibleRect::size());
    settings.count = 500;
    settings.speed.middle = 150;
    settings.life.middle = 10;
    return settings;
}

}  // namespace

WeatherLayer::WeatherLayer(int weather) {
    // The mixed code is settled first, so the lines below see only a concrete kind: 10 becomes 2
    // or 3.
    if (weather == kRainOrSnow) weather = base::Random::cosmetics().between(kRain, kSnow);
    // Any other code leaves a node without children.
    if (weather != kRain && weather != kSnow) return;
    emplace<engine::ParticleSystem>(weather == kRain ? rain() : snow())->setPosition(VisibleRect::top());
}

}  // namespace salient
