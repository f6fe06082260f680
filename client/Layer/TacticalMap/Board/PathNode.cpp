/*
 * Draws a route as one sprite per cell, choosing each picture by the sides on which the cell meets
 * its neighbours in the path. The sprites are queued in path order, and `visiPath` fades them from
 * the front.
 */
#include "client/Layer/TacticalMap/Board/PathNode.h"

#include <fmt/format.h>

#include "engine/Render/Sprite.h"

namespace salient {
namespace {

constexpr float kFadeSeconds = 0.2f;

/// The sides of a cell that a piece joins, as bits.
enum Sides { None = 0, Left = 1, Right = 2, Below = 4, Above = 8 };

constexpr std::pair<int, int> kPieces[] = {
    {Right, 1},         {Left | Right, 2}, {Above, 3},        {Left | Above, 4},  {Left, 5},
    {Below | Above, 6}, {Below, 7},        {Left | Below, 8}, {Right | Below, 9}, {Right | Above, 10},
};

Sides sideTowards(MapCell from, MapCell to) {
    if (to.y == from.y && std::abs(to.x - from.x) == 1) return to.x < from.x ? Left : Right;
    // Rows are counted downwards, so a smaller y is above. Cells that are not direct neighbours
    // join nothing.
    if (to.x == from.x && std::abs(to.y - from.y) == 1) return to.y < from.y ? Above : Below;
    return None;
}

}  // namespace

PathNode::PathNode(const Path& path, const TitledConfig& config) {
    const Size tile{config.TitledWidth, config.TitledHeight};
    for (std::size_t index = 0; index < path.size(); ++index) {
        const MapCell cell = path[index];
        // On the path (2,3), (3,3), (3,4) the middle cell has `Left | Below`, which is piece 8 and
        // the picture "08.png"; the ends get 1 and 3.
        const int sides = (index > 0 ? sideTowards(cell, path[index - 1]) : None) |
                          (index + 1 < path.size() ? sideTowards(cell, path[index + 1]) : None);
        const auto* piece = std::ranges::find(kPieces, sides, &std::pair<int, int>::first);
        // A path of a single cell joins no side and draws nothing.
        if (piece == std::end(kPieces)) continue;
        auto* sprite = emplace<engine::Sprite>(fmt::format("zhanshuditu/{:02}.png", piece->second));
        sprite->setSize(tile);
        sprite->setPosition(config.middleOf(cell));
        pieces_.push_back(sprite);
    }
}

void PathNode::visiPath() {
    if (pieces_.size() <= 1) return;
    pieces_.front()->run(act::fadeOut(kFadeSeconds));
    pieces_.pop_front();
}

}  // namespace salient
