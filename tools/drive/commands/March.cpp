// Plays a tactical map to its end by taps, as a careful beginner would.

#include <algorithm>

#include "base/Error.h"
#include "client/Layer/TacticalMap/Board/Block.h"
#include "client/Layer/TacticalMap/Board/Stairs.h"
#include "client/Widget/Geometry.h"
#include "tools/drive/MapPlay.h"
#include "tools/drive/Target.h"

namespace drive {
namespace {

using namespace salient;

constexpr int kMostMoves = 200;
constexpr double kLongestTurn = 120;
constexpr double kSwitchSeconds = 1;
/// From no further than this the attacker drives up itself.
constexpr int kChargeSteps = 2;

/// Two taps on a cell, with the unit of that slot active.
struct Move {
    int slot;
    MapCell cell;
};

/// Something ahead that is to be shot at or, without a target, walked onto.
struct Aim {
    Tile tile;
    const MapTarget* target;
};

class Planner {
public:
    explicit Planner(MinMapUIPanel& map) : map_(map), from_(map.activeTile()) {
        for (const Ref<ExpandNpc>& unit : map.pieces().herolist) {
            if (!unit->isDown()) units_.push_back(unit.get());
        }
    }

    /// Deals with the nearest thing ahead, and with nothing left makes for the end.
    std::optional<Move> next() const {
        for (const Aim& aim : aims()) {
            if (const auto move = aim.target ? attack(aim) : walk(map_.aStar().findPath(from_, aim.tile))) return move;
        }
        for (const MapCell end : map_.goal().endCells()) {
            if (const auto move = walk(map_.aStar().findPath(from_, toTile(end)))) return move;
        }
        return std::nullopt;
    }

private:
    std::vector<Aim> aims() const {
        std::vector<Aim> aims;
        const auto consider = [&](const Node& piece, const MapTarget* target) {
            const Tile tile = map_.board().getTankInTitle(piece);
            if (tile.x > from_.x && !(target && target->isShielded())) aims.push_back({tile, target});
        };
        for (const Ref<ExpandNpc>& enemy : map_.pieces().npclist) consider(*enemy, enemy.get());
        for (const Ref<Block>& block : map_.pieces().blocklist) consider(*block, block.get());
        for (const Ref<Stairs>& stairs : map_.pieces().JumpList) consider(*stairs, nullptr);
        std::ranges::stable_sort(aims, {}, [](const Aim& aim) { return aim.tile.x; });
        return aims;
    }

    std::optional<Move> attack(const Aim& aim) const {
        std::vector<const ExpandNpc*> attackers = units_;
        std::ranges::stable_sort(attackers, std::greater{}, [&](const ExpandNpc* unit) {
            return Formula::GetRestrictionState(unit->occupation(), aim.target->occupation());
        });
        for (const ExpandNpc* unit : attackers) {
            auto approach = map_.mover().findMovePos(unit->range().atkRect, from_, aim.tile);
            if (!approach) continue;
            if (std::ssize(approach->path) <= kChargeSteps && isInReach(toCell(aim.tile))) {
                return Move{unit->changeIndext, toCell(aim.tile)};
            }
            if (std::ssize(approach->path) > kChargeSteps) approach->path.pop_back();
            return walk(approach->path);
        }
        return std::nullopt;
    }

    /// The thriftiest unit goes as far along the path as the screen shows it.
    std::optional<Move> walk(const Path& path) const {
        const auto furthest = std::find_if(path.rbegin(), path.rend(), [&](MapCell cell) {
            return isInReach(cell) && !map_.aStar().findPath(from_, toTile(cell)).empty();
        });
        if (furthest == path.rend()) return std::nullopt;
        return Move{std::ranges::min(units_, {}, &ExpandNpc::decOil)->changeIndext, *furthest};
    }

    /// Whether a finger can touch the cell, clear of the buttons on the screen's right edge.
    bool isInReach(MapCell cell) const {
        constexpr float kButtonsWidth = 120;
        return map_.board().toWorld(map_.config().middleOf(cell)).x < VisibleRect::right().x - kButtonsWidth;
    }

    MinMapUIPanel& map_;
    Tile from_;
    std::vector<const ExpandNpc*> units_;
};

void march(Driver& driver, const Args&) {
    MinMapUIPanel& map = MapPlay::panel(driver);
    for (int moves = 0; MapPlay::awaitTurnOrEnd(driver, map, kLongestTurn); ++moves) {
        base::require(moves < kMostMoves, "the map has not ended after {} moves", moves);
        const std::optional<Move> move = Planner(map).next();
        base::require(move.has_value(), "there is no way on");
        if (move->slot != map.activeUnit().changeIndext) {
            driver.tap(fmt::format("btn{}", move->slot));
            driver.wait(kSwitchSeconds);
        }
        MapPlay::go(driver, move->cell);
    }
}

const Command command{"march", "", march};

}  // namespace
}  // namespace drive
