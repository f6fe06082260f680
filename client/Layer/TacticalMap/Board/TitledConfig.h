#pragma once

#include "client/Com/Engine.h"
#include "common/Rules/Grid.h"

namespace salient {

/// The sizes of a tactical map, and the conversions between its squares and its points. Points are in the board's own
/// space: from its lower left corner, y upwards.
struct TitledConfig {
    float TitledWidth = 0;  ///< One tile, in points.
    float TitledHeight = 0;
    int SizWidth = 0;  ///< The map, in tiles.
    int SizHeight = 0;

    float MapWidth() const { return static_cast<float>(SizWidth) * TitledWidth; }
    float MapHeight() const { return static_cast<float>(SizHeight) * TitledHeight; }
    float offsetY() const { return TitledHeight / 2; }

    /// The tile at a point. Its rows lie half a tile above those drawn, so callers lift the point first.
    Tile touch(Vec2 point) const;
    /// The tile under a finger.
    Tile tappedTile(Vec2 point) const;
    /// The tile of a unit, pickup or obstacle that stands at `position`.
    Tile getTankInTitle(Vec2 position) const;

    /// The lower left corner of a cell.
    Vec2 cornerOf(MapCell cell) const;
    Vec2 middleOf(MapCell cell) const { return cornerOf(cell) + Vec2{TitledWidth, TitledHeight} / 2; }
    /// Where a unit stands on a cell; where a pickup or stairs lie; where an obstacle stands.
    Vec2 getTitleToPos(MapCell cell) const;
    Vec2 pickupPos(MapCell cell) const;
    Vec2 obstaclePos(MapCell cell) const;
};

/// Depths on the board.
namespace MapDepth {

inline constexpr int kGround = 0;
inline constexpr int kDecoration = 1000;
inline constexpr int kLine = 1000;
inline constexpr int kMarker = 1500;

/// Whatever stands lower on the screen hides what stands higher.
constexpr int standing(float y) {
    return 2960 - static_cast<int>(y);
}

/// The same, but in front of the others of its row: the active unit, hit effects and tall decoration.
constexpr int foremost(float y) {
    return standing(y) + 10;
}

}  // namespace MapDepth
}  // namespace salient
