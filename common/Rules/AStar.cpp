/*
 * Finds a walk between two tiles by best-first search over a grid of blocked cells. findPath
 * settles the trivial and impossible cases, search builds the path and keepsHeading judges it. A
 * path that breaks the heading gives an empty result; no other route is tried.
 */
#include "common/Rules/AStar.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <optional>
#include <queue>

namespace salient {
namespace {

/// Up, left, down, right. Of equally good cells the newest is taken, so a walk prefers them in the reverse order.
constexpr std::array<std::pair<int, int>, 4> kNeighbours{{{0, -1}, {-1, 0}, {0, 1}, {1, 0}}};

// std::priority_queue hands out its greatest element, so the lower score, or on a tie the later
// arrival, has to compare as greater.
struct OpenCell {
    int score;
    int arrival;
    Tile tile;

    /// Whether `other` is to be expanded first.
    bool operator<(const OpenCell& other) const {
        return score != other.score ? score > other.score : arrival < other.arrival;
    }
};

int distance(Tile a, Tile b) {
    return std::abs(a.x - b.x) + std::abs(a.y - b.y);
}

Path search(const BlockedGrid& grid, Tile from, Tile to) {
    // A cell keeps the parent by which it was first reached.
    std::vector<std::optional<Tile>> parents(grid.size());
    const auto parentOf = [&](Tile tile) -> std::optional<Tile>& { return parents[grid.indexOf(tile)]; };
    // The start is its own parent, which marks it as reached and keeps it from being entered
    // again.
    parentOf(from) = from;

    std::priority_queue<OpenCell> open;
    int arrivals = 0;
    open.push({0, arrivals, from});
    while (!parentOf(to)) {
        if (open.empty()) return {};
        const Tile current = open.top().tile;
        open.pop();
        for (const auto& [dx, dy] : kNeighbours) {
            const Tile next{current.x + dx, current.y + dy};
            if (!grid.isFree(next) || parentOf(next)) continue;
            parentOf(next) = current;
            // The first term is the distance from the start, not the steps walked. From (0,0) to
            // (2,0), the cell (1,0) scores 1 + 1 = 2 and (0,1) scores 1 + 3 = 4.
            open.push({distance(from, next) + distance(next, to), ++arrivals, next});
        }
    }

    Path path;
    // Follows the parents back from the goal; the start itself is left out.
    for (Tile tile = to; tile != from; tile = *parentOf(tile)) path.push_back(toCell(tile));
    std::ranges::reverse(path);
    return path;
}

bool keepsHeading(const Path& path, Tile from, Tile to, Heading heading) {
    if (heading == Heading::Left) return to.x <= from.x && std::ranges::is_sorted(path, std::greater{}, &MapCell::x);
    return path.front().x >= toCell(from).x && std::ranges::is_sorted(path, {}, &MapCell::x);
}

}  // namespace

Path AStar::findPath(Tile from, Tile to, Heading heading, const BlockedGrid* grid) const {
    if (from == to) return {toCell(from)};
    const BlockedGrid& ground = grid ? *grid : grid_;
    // The start may be blocked but must lie in the grid, as search indexes its parent.
    if (!ground.contains(from) || !ground.isFree(to)) return {};
    const Path path = search(ground, from, to);
    return !path.empty() && keepsHeading(path, from, to, heading) ? path : Path{};
}

}  // namespace salient
