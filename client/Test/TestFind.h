#pragma once

#include <array>
#include <vector>

/// A trial of path finding: a walk over a small grid that only goes right and down.
namespace salient::TestFind {

inline constexpr int kSide = 5;

struct Cell {
    int indext = 0;  ///< From 1, row by row.
    int style = 0;   ///< 1 if it is blocked.
    int x = 0;
    int y = 0;
};

using Grid = std::array<Cell, kSide * kSide>;

/// Walks the sample grid from its first cell, and logs the way.
std::vector<Cell> create();
/// The cells that the walk reaches, in the order of its visits.
std::vector<Cell> findNode(const Grid& data, int x, int y);

}  // namespace salient::TestFind
