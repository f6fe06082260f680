/*
 * Builds the range markers once as child nodes and afterwards only shows, hides or moves them.
 * Both overlays place their markers with the same offset arithmetic, but the enemies' ranges are
 * mirrored, as they face left.
 */
#include "client/Layer/TacticalMap/Board/AtkFrames.h"

#include "engine/Render/Sprite.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {
namespace {

constexpr Vec2 kOwnMarkerShift{5, -5};

/// From a unit's position to the marker so many columns to its right and rows below it.
Vec2 markerPosition(const TitledConfig& config, int columns, int rows) {
    // Rows count downwards while y grows upwards, hence the minus: 2 columns and 1 row give two
    // widths to the right and one height down, before the vertical offset is added.
    return Size{config.TitledWidth, config.TitledHeight}.at({columns, -rows}) + Vec2{0, config.offsetY()};
}

}  // namespace

void TankAtkFrame::reSetFrame(const AttackRange& range) {
    if (childCount() > 0) return;
    for (const RangeOffset& offset : range.atkRect) {
        auto* marker = emplace<engine::Skeleton>("res/ui_animation/fanwei.json");
        marker->setPosition(markerPosition(config_, offset.dx, offset.dy) + kOwnMarkerShift);
        marker->setAnimation(offset == range.goodPoint ? "fanwei" : "fanwei_x", true);
    }
}

void TankAtkFrame::setVisi(bool visible) {
    if (childCount() > 0) setVisible(visible);
}

void NpcAtkFrame::reSetFrame(int npcMapIndext, std::span<const RangeOffset> atkRect, Vec2 position) {
    // The enemy's index is the child's tag, so one group holds all its markers and can be moved or
    // removed as a whole.
    Node* group = tryChild(npcMapIndext);
    if (!group) {
        group = add(std::make_unique<Node>(), 0, npcMapIndext);
        for (const auto& [dx, dy] : atkRect) {
            group->emplace<engine::Sprite>("zhanshuditu/zsditu_diren_gongjifangwei.png")
                ->setPosition(markerPosition(config_, -dx, dy));
        }
    }
    group->setPosition(position);
}

}  // namespace salient
