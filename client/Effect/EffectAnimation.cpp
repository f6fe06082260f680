/*
 * Plays effects made of numbered pictures, looked up by name in a fixed table. The constructor
 * builds the animation when the shared cache does not hold that name yet, and later sprites reuse
 * it. `play` takes it from the cache and runs it as often as the table says.
 */
#include "client/Effect/EffectAnimation.h"

#include "base/Log.h"
#include "client/Com/Engine.h"
#include "engine/Render/Animation.h"
#include "engine/Render/FrameCache.h"

namespace salient {
namespace {

constexpr int kEndless = -1;

struct Entry {
    std::string_view dir;
    int endIndex;
    float delay;
    int loop = 1;
};

const std::map<std::string_view, Entry> EffectConfig{
    {"soldier_bullet", {"res/effects/soldier_bullet", 23, 0.04f}},
    {"tank_bullet", {"res/effects/tank_bullet", 16, 0.04f}},
    {"tank_dead", {"res/effects/tank_dead", 18, 0.04f}},
    {"tank_dmg", {"res/effects/tank_dmg", 21, 0.05f}},
    {"tank_missile1", {"res/effects/tank_missile1", 4, 0.04f, kEndless}},
    {"Mineboom", {"res/map/item/mineboomeff", 13, 0.04f}},
};

// `endIndex` is itself a frame, and counting starts at 1: `tank_missile1` loads `01.png` to
// `04.png`, and a pass lasts 4 * 0.04 = 0.16 seconds.
engine::Animation onePassOf(const Entry& entry) {
    engine::Animation animation{.frames = {}, .frameSeconds = entry.delay};
    for (int index = 1; index <= entry.endIndex; ++index) {
        animation.frames.push_back(engine::FrameCache::get(fmt::format("{}/{:02}.png", entry.dir, index)));
    }
    return animation;
}

}  // namespace

EffectAnimation::EffectAnimation(std::string name) : effect_(std::move(name)) {
    const auto entry = EffectConfig.find(effect_);
    if (entry == EffectConfig.end()) {
        base::log("there is no frame effect {}", effect_);
    } else if (!engine::AnimationCache::find(effect_)) {
        engine::AnimationCache::add(effect_, onePassOf(entry->second));
    }
}

void EffectAnimation::play(std::function<void()> callback) {
    const engine::Animation* animation = engine::AnimationCache::find(effect_);
    // An unknown name ends here: the sprite stays on its parent and `callback` does not run.
    if (!animation) return base::log("the frame effect {} is not loaded", effect_);
    const Action pass = act::animate(*animation);
    const int loop = EffectConfig.at(effect_).loop;
    // The callback is dropped here, so whoever starts `tank_missile1` has to remove the sprite.
    if (loop == kEndless) return run(act::forever(pass));
    run(act::sequence({act::repeat(pass, loop), act::call([this, callback = std::move(callback)] {
                           removeFromParent();
                           if (callback) callback();
                       })}));
}

}  // namespace salient
