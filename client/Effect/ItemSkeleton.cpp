/*
 * Shows a map item that hops, idles and later moves to a point. `Get` and `Skill01` only store the
 * destination and start an animation; the movement begins when that animation sends its "move"
 * event to `onSignal`. The destination must therefore be set before the animation starts.
 */
#include "client/Effect/ItemSkeleton.h"

#include <fmt/format.h>

namespace salient {
namespace {

constexpr std::string_view kPlainBox = "g_box1";
constexpr float kFlightSeconds = 0.83f;

}  // namespace

ItemSkeleton::ItemSkeleton(std::string_view id, float scale) : Skeleton(fileOf(id), scale) {
    Jump();
}

std::string ItemSkeleton::fileOf(std::string_view id) {
    return fmt::format("res/mapitem/{}.json", id.empty() ? kPlainBox : id);
}

void ItemSkeleton::Jump() {
    setAnimation("jump");
    addAnimation("adle", true);
}

void ItemSkeleton::Get(Vec2 point, std::function<void()> callback) {
    destination_ = point;
    setAnimation("get");
    // Without a callback nothing removes the node, so it stays after the animation.
    if (!callback) return;
    whenComplete("get", [this, callback = std::move(callback)] {
        run(act::removeSelf());
        callback();
    });
}

void ItemSkeleton::Skill01(Vec2 point) {
    destination_ = point;
    setAnimation("skill01");
}

void ItemSkeleton::onSignal(const engine::SkeletonEvent& event) {
    if (event.signal == engine::SkeletonSignal::Event && event.name == "move") {
        run(act::moveTo(kFlightSeconds, destination_));
    }
}

}  // namespace salient
