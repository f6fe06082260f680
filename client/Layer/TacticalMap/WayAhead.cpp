/*
 * Works out by repeated flooding which tiles the army can reach. Every enemy and block first
 * closes its tile; then each pass spreads from the active tile and reopens what can be shot or may
 * move away, until a pass reopens nothing. Each repeat removes at least one hindrance, so the loop
 * ends. The result is complete once the constructor returns.
 */
#include "client/Layer/TacticalMap/WayAhead.h"

#include <algorithm>

#include "client/Layer/TacticalMap/Board/Block.h"
#include "client/Layer/TacticalMap/Board/Stairs.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"

namespace salient {
namespace {

/// What fills a tile for now.
struct Hindrance {
    Tile tile;
    bool mayLeave;
};

}  // namespace

WayAhead::WayAhead(const MinMapUIPanel& map) : map_(map), grid_(map.board().getBalk()) {
    const Tile from = map.activeTile();
    std::vector<Hindrance> hindrances;
    const auto block = [&](const Node& piece, bool pursues) {
        const Tile tile = map.board().getTankInTitle(piece);
        grid_.set(tile, BlockedGrid::kOccupied);
        // Only a pursuer strictly ahead, in a higher column, counts as able to leave.
        hindrances.push_back({tile, pursues && tile.x > from.x});
    };
    grid_.vacate();
    for (const Ref<ExpandNpc>& enemy : map.pieces().npclist) block(*enemy, enemy->pursues());
    for (const Ref<Block>& obstacle : map.pieces().blocklist) block(*obstacle, false);

    const auto clear = [this](const Hindrance& each) {
        // An army that cannot act lets no round pass, so even a pursuer would stay where he is.
        const bool isCleared = isInRange(each.tile) || (canAct_ && each.mayLeave);
        if (isCleared) grid_.set(each.tile, BlockedGrid::kFree);
        return isCleared;
    };
    do {
        spread(from);
        // Must be settled before `clear` runs, which reads it and removes the hindrances that
        // prove a shot. Once true it stays true.
        canAct_ = canAct_ || tiles_.size() > 1 ||
                  std::ranges::any_of(hindrances, [this](const Hindrance& each) { return isInRange(each.tile); });
    } while (std::erase_if(hindrances, clear) > 0);
}

void WayAhead::spread(Tile from) {
    BlockedGrid unseen = grid_;
    unseen.set(from, BlockedGrid::kOccupied);
    tiles_ = {from};
    // An index and a copy of the tile are used because push_back() may move the vector's storage.
    for (std::size_t next = 0; next < tiles_.size(); ++next) {
        const auto [x, y] = tiles_[next];
        // There is no step to x - 1, as the army does not turn back.
        for (const Tile step : {Tile{x + 1, y}, Tile{x, y - 1}, Tile{x, y + 1}}) {
            if (!unseen.isFree(step)) continue;
            unseen.set(step, BlockedGrid::kOccupied);
            // The step is marked but its landing is listed, so a stairs entry is taken only once
            // and the flood goes on from the exit.
            tiles_.push_back(landing(step));
        }
    }
}

Tile WayAhead::landing(Tile step) const {
    for (const Ref<Stairs>& stairs : map_.pieces().JumpList) {
        if (stairs->entry() == step) return stairs->exit();
    }
    return step;
}

bool WayAhead::isInRange(Tile target) const {
    const auto isReached = [this](Tile tile) { return std::ranges::count(tiles_, tile) > 0; };
    // If a living unit hits the tile two ahead, (5,1) is in range as soon as (3,1) has been
    // reached.
    return std::ranges::any_of(map_.pieces().herolist, [&](const Ref<ExpandNpc>& unit) {
        // The tiles that reach the target are those that it would reach if it looked back.
        return !unit->isDown() && std::ranges::any_of(getRect(unit->range().atkRect, target, Heading::Left), isReached);
    });
}

}  // namespace salient
