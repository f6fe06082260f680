/*
 * Converts between points of the board and its squares; cell rows count downwards while points
 * count upwards, so both directions flip the height.
 */
#include "client/Layer/TacticalMap/Board/TitledConfig.h"

#include <cmath>

namespace salient {
namespace {

constexpr Vec2 kPieceLift{0, 50};
/// Below the point half a tile above a unit's.
constexpr float kPickupDrop = 20;
constexpr float kObstacleDrop = 50;

}  // namespace

// With 10 rows of height 100, a y from 50 to just under 150 gives row 10, though the lowest row is
// drawn from 0 to 100.
Tile TitledConfig::touch(Vec2 point) const {
    return {static_cast<int>(std::ceil(point.x / TitledWidth)),
            static_cast<int>(std::ceil(static_cast<float>(SizHeight) - (point.y - offsetY()) / TitledHeight))};
}

Tile TitledConfig::tappedTile(Vec2 point) const {
    // This lift cancels the half tile that touch() subtracts.
    return touch(point + Vec2{0, offsetY()});
}

Tile TitledConfig::getTankInTitle(Vec2 position) const {
    const Tile tile = touch(position + kPieceLift);
    return {std::abs(tile.x), std::abs(tile.y)};
}

Vec2 TitledConfig::cornerOf(MapCell cell) const {
    return Size{TitledWidth, TitledHeight}.at({cell.x, SizHeight - 1 - cell.y});
}

Vec2 TitledConfig::getTitleToPos(MapCell cell) const {
    return cornerOf(cell) + Vec2{TitledWidth / 2, offsetY() / 2};
}

Vec2 TitledConfig::pickupPos(MapCell cell) const {
    return getTitleToPos(cell) + Vec2{0, offsetY() - kPickupDrop};
}

Vec2 TitledConfig::obstaclePos(MapCell cell) const {
    return getTitleToPos(cell) + Vec2{0, offsetY() - kObstacleDrop};
}

}  // namespace salient
