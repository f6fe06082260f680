/*
 * Adds the sky over the visible area first, and then a looping land skeleton in front of it.
 */
#include "client/Widget/Older/OlderScenery.h"

#include "client/Widget/Factories.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {
namespace {

/// How far the land's centre lies below the screen.
constexpr Vec2 kLandDepth{0, 490};

}  // namespace

void addOlderScenery(Layer& screen, std::string_view name, float speed) {
    screen.add(
        Sprite::create({.img = "sky.jpg", .sc9 = true, .size = VisibleRect::size(), .pos = VisibleRect::center()}));
    auto* land = screen.emplace<engine::Skeleton>(fmt::format("res/ui_animation/{}.json", name));
    land->setTimeScale(speed);
    // Measured from the bottom edge, so the land keeps its depth on screens of any height.
    land->setPosition(VisibleRect::bottom() - kLandDepth);
    land->setAnimation("animation", true);
}

}  // namespace salient
