#pragma once

#include <utility>

#include "common/Rules/Grid.h"

namespace salient {

/// Finds the way across the tactical map, in the four main directions. It scores a cell by its distance from the start
/// and from the target as the crow flies along the grid, not by the way walked, so the way round an obstacle need not
/// be the shortest; the maps are designed for the ways that it finds.
class AStar {
public:
    /// Keeps a copy for the following searches.
    void setBalk(BlockedGrid grid) { grid_ = std::move(grid); }

    /// The way without its start, or the start alone when it is the target. There is none if the way that the search
    /// finds turns against the heading; only an enemy's first step may. `grid` is searched instead of the kept one.
    Path findPath(Tile from, Tile to, Heading heading = Heading::Right, const BlockedGrid* grid = nullptr) const;

private:
    BlockedGrid grid_;
};

}  // namespace salient
