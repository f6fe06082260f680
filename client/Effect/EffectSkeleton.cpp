/*
 * Plays one-shot or looping effects whose file, scale and animation all follow from an id. The
 * constructor settles the three, and `play` then hooks up the callback and starts the animation.
 * `playOnce` is `play` with removal as the callback, while named events take a separate way
 * through `onSignal` to the handler set by the owner.
 */
#include "client/Effect/EffectSkeleton.h"

#include <algorithm>

#include "base/Error.h"
#include "client/Com/Constant.h"
#include "client/Com/SoundEffects.h"

namespace salient {
namespace {

constexpr std::string_view kFullSizeIds[] = {"bomb_01", "bomb_02", "fangyu", "gun_bomb", "jipo", "jiqi", "taopao"};

const std::map<std::string_view, std::string_view> kAnimationById{
    {"jiqi", "jiqi"}, {"plane", "bomb"}, {"skill", "skill"}, {"taopao", "taopao"}, {"zhiliao", "up"}};

std::string fileOf(std::string_view id) {
    // An empty id would otherwise give the path "res/effects/.json".
    base::require(!id.empty(), "效果动画id不能为空");
    return fmt::format("res/effects/{}.json", id);
}

float scaleOf(std::string_view id) {
    return std::ranges::count(kFullSizeIds, id) > 0 ? 1 : Constant::Role::SCALE_DEFAULT;
}

}  // namespace

std::string skeletonFile(std::string_view path) {
    return fmt::format("res/{}.json", path);
}

// The stored animation name views a literal, never `id`, so the caller's string may go once
// construction ends. Without a scale, "bomb_01" gets 1 and "plane" the default; "plane" plays
// "bomb", and an unlisted id plays "effect".
EffectSkeleton::EffectSkeleton(std::string_view id, std::optional<float> scale)
    : Skeleton(fileOf(id), scale.value_or(scaleOf(id))),
      defaultAnimation_(kAnimationById.contains(id) ? kAnimationById.at(id) : "effect") {}

void EffectSkeleton::play(std::function<void()> callback, bool loop) {
    if (defaultAnimation_ == "skill") se::PlayEffect("res/sound/skill.mp3");
    whenComplete(defaultAnimation_, std::move(callback));
    setAnimation(defaultAnimation_, loop);
}

void EffectSkeleton::playOnce() {
    play([this] { removeFromParent(); });
}

void EffectSkeleton::onSignal(const engine::SkeletonEvent& event) {
    if (event.signal == engine::SkeletonSignal::Event && eventCallback_) eventCallback_(event);
}

}  // namespace salient
