/*
 * Places a tunnel's looping figure at its entry cell and keeps entry and exit as tiles for others
 * to read.
 */
#include "client/Layer/TacticalMap/Board/Stairs.h"

#include "engine/Skeleton/Skeleton.h"

namespace salient {
namespace {

constexpr Vec2 kFigurePosition{0, -20};

}  // namespace

Stairs::Stairs(const MapObject& object, const TitledConfig& config)
    : entry_(toTile(object.cell)), exit_(toTile(object.jump)) {
    setPosition(config.pickupPos(object.cell));
    // Reads the y set just above, so the position must come first.
    setZ(MapDepth::standing(y()));
    auto* figure = emplace<engine::Skeleton>("res/mapitem/stairs.json");
    figure->setPosition(kFigurePosition);
    figure->setAnimation("in_idle", true);
}

}  // namespace salient
