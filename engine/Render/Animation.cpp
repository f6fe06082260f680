/*
 * Turns an animation into an action that picks a sprite's frame from the elapsed time, and keeps
 * animations by name in one global map.
 */
#include "engine/Render/Animation.h"

#include <algorithm>
#include <map>

#include "engine/Render/Sprite.h"

namespace engine {

Action act::animate(Animation animation) {
    // Shared, so that copies of the action and its runs do not copy the frames.
    const auto frames = std::make_shared<const std::vector<Frame>>(std::move(animation.frames));
    const int steps = static_cast<int>(frames->size()) * std::max(animation.loops, 0);
    const float frameSeconds = animation.frameSeconds;
    // Without frames the modulo below would divide by zero.
    if (steps == 0) return delay(0);
    return {steps * frameSeconds, [=](Action::Run& run) -> Action::Step {
                return [=, sprite = run.node.as<Sprite>(), shown = -1](float seconds, bool last) mutable {
                    // With 4 frames, 2 loops and 0.1 seconds each, 0.55 seconds is step 5, which
                    // shows frame 1. The last call forces the final step, whatever the rounding.
                    const int step =
                        last ? steps - 1 : std::clamp(static_cast<int>(seconds / frameSeconds), 0, steps - 1);
                    // Starting at -1, `shown` lets the first call set a frame; later calls do so
                    // only when the step changes.
                    if (std::exchange(shown, step) != step) sprite->setFrame((*frames)[step % frames->size()]);
                };
            }};
}

namespace AnimationCache {
namespace {
std::map<std::string, Animation, std::less<>> animations;
}

void add(std::string_view name, Animation animation) {
    animations.insert_or_assign(std::string(name), std::move(animation));
}

const Animation* find(std::string_view name) {
    const auto found = animations.find(name);
    return found == animations.end() ? nullptr : &found->second;
}

void clear() {
    animations.clear();
}

}  // namespace AnimationCache
}  // namespace engine
