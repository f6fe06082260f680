#pragma once

#include <vector>

namespace salient {

/// A square of the tactical map counted from 0: its column from the left and its row from the top. Map objects and
/// paths are in cells.
struct MapCell {
    int x = 0;
    int y = 0;

    bool operator==(const MapCell&) const = default;
};

/// The same square counted from 1. What is read back from a position or a touch is a tile.
struct Tile {
    int x = 1;
    int y = 1;

    bool operator==(const Tile&) const = default;
};

constexpr Tile toTile(MapCell cell) {
    return {cell.x + 1, cell.y + 1};
}

constexpr MapCell toCell(Tile tile) {
    return {tile.x - 1, tile.y - 1};
}

/// The cells of a walk, from the first step to the last. Empty when there is no way.
using Path = std::vector<MapCell>;

/// The map is a one-way road: the player's units face and walk right, enemies left.
enum class Heading { Right, Left };

/// Which squares of a map can be entered. A square's value is `kFree`, `kOccupied` or the id of an obstacle tile.
class BlockedGrid {
public:
    static constexpr int kFree = 0;
    /// An enemy or a destructible obstacle stands there. The player's units never mark their squares.
    static constexpr int kOccupied = 10000;
    /// The value of every square beyond the edges.
    static constexpr int kOutside = -1;

    BlockedGrid() = default;
    /// All free.
    BlockedGrid(int columns, int rows);

    int columns() const { return columns_; }
    int rows() const { return rows_; }
    bool contains(Tile tile) const { return tile.x >= 1 && tile.x <= columns_ && tile.y >= 1 && tile.y <= rows_; }
    /// A square's place in row order, from 0. It must be on the map.
    std::size_t indexOf(Tile tile) const { return static_cast<std::size_t>(tile.x - 1 + (tile.y - 1) * columns_); }
    std::size_t size() const { return values_.size(); }

    int at(Tile tile) const { return contains(tile) ? values_[indexOf(tile)] : kOutside; }
    bool isFree(Tile tile) const { return at(tile) == kFree; }

    /// Does nothing beyond the edges.
    void set(Tile tile, int value);
    /// Frees every occupied square.
    void vacate();

private:
    int columns_ = 0;
    int rows_ = 0;
    std::vector<int> values_;
};

}  // namespace salient
