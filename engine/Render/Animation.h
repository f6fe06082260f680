#pragma once

#include <string_view>
#include <vector>

#include "engine/Action/Action.h"
#include "engine/Render/Frame.h"

namespace engine {

/// Pictures shown one after another.
struct Animation {
    std::vector<Frame> frames;
    float frameSeconds = 0.1f;
    int loops = 1;
};

namespace act {
/// Plays an animation on a `Sprite`, which keeps the last picture.
Action animate(Animation animation);
}  // namespace act

/// Animations kept under names of the caller's choosing.
namespace AnimationCache {
void add(std::string_view name, Animation animation);
/// Null if there is none; good until the cache is cleared.
const Animation* find(std::string_view name);
void clear();
}  // namespace AnimationCache

}  // namespace engine
