/*
 * Keeps the value of each map square in row order and drops writes beyond the edges.
 */
#include "common/Rules/Grid.h"

#include <algorithm>

namespace salient {

BlockedGrid::BlockedGrid(int columns, int rows)
    : columns_(columns), rows_(rows), values_(static_cast<std::size_t>(columns * rows), kFree) {}

void BlockedGrid::set(Tile tile, int value) {
    if (contains(tile)) values_[indexOf(tile)] = value;
}

void BlockedGrid::vacate() {
    // Squares that hold an obstacle's id keep it.
    std::ranges::replace(values_, kOccupied, kFree);
}

}  // namespace salient
