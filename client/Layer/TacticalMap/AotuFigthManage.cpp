#include "client/Layer/TacticalMap/AotuFigthManage.h"

#include <algorithm>

#include "client/Layer/TacticalMap/AiManage.h"
#include "client/Layer/TacticalMap/Board/Block.h"
#include "client/Layer/TacticalMap/Board/ExpandNpc.h"
#include "client/Layer/TacticalMap/Board/Stairs.h"
#include "client/Layer/TacticalMap/Board/TitleMap.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "common/Rules/AStar.h"

namespace salient {
namespace {

constexpr float kSwitchSeconds = 0.8f;
constexpr float kNoSwitchSeconds = 0.1f;

/// Auto-play looks no further: in points, in columns on a battlefield, and in fuel for a step.
constexpr float kHorizon = 10000;
constexpr int kLastBattlefieldColumn = 100;
constexpr int kDearestStep = 1000;

/// Stairs count as so much further right, so that whatever stands in their column is dealt with first, and they are
/// still ahead of a unit that stands there.
constexpr Vec2 kStairsHandicap{1, 0};

}  // namespace

struct AotuFigthManage::Goal {
    Vec2 position;
    Tile tile;
    const MapTarget* target;  ///< null for stairs
};

/// A walk onto a tile or, with an attacker, to where that unit can fire at it.
struct AotuFigthManage::Move {
    Tile tile;
    const ExpandNpc* attacker = nullptr;
};

bool AotuFigthManage::hasMove() const {
    return nextMove().has_value();
}

void AotuFigthManage::startAotu() {
    mapState.GAME_AOTU_PLAY = true;
    if (mapState.GAME_MAP_MODEL == MapModel::Battlefield) return findBattPos();
    changeToMinOil([this] {
        // The stage may have ended while the units changed, or the player may have taken over.
        if (mapState.GAME_AOTU_PLAY) findMovePos();
    });
}

void AotuFigthManage::changeHero(std::function<void()> callback, std::optional<int> slot) {
    if (!changeIndext_) changeIndext_ = pieces().tank->changeIndext;
    const bool isUnchanged = pilot_.change(slot.value_or(*changeIndext_));
    mapLayer_.panel().delay(isUnchanged ? kNoSwitchSeconds : kSwitchSeconds, std::move(callback));
}

void AotuFigthManage::changeToMinOil(std::function<void()> callback) {
    minIndext_ = pieces().tank->changeIndext;
    int cheapest = kDearestStep;
    for (const Ref<ExpandNpc>& unit : pieces().herolist) {
        if (unit->isDown() || unit->decOil() >= cheapest) continue;
        cheapest = unit->decOil();
        minIndext_ = unit->changeIndext;
    }
    changeHero(std::move(callback), minIndext_);
}

/// What lies ahead of the active unit, from left to right and from the top down.
std::vector<AotuFigthManage::Goal> AotuFigthManage::plushList() const {
    std::vector<Goal> goals;
    const auto consider = [&](const Node& piece, const MapTarget* target) {
        const Vec2 position = piece.position() + (target ? Vec2{} : kStairsHandicap);
        if (position.x > pieces().tank->x() && position.x < kHorizon) {
            goals.push_back({position, tmap_.getTankInTitle(piece), target});
        }
    };
    for (const Ref<ExpandNpc>& enemy : pieces().npclist) consider(*enemy, enemy.get());
    for (const Ref<Stairs>& stairs : pieces().JumpList) consider(*stairs, nullptr);
    for (const Ref<Block>& block : pieces().blocklist) consider(*block, block.get());
    std::ranges::stable_sort(goals, {}, [](const Goal& goal) { return std::pair(goal.position.x, -goal.position.y); });
    return goals;
}

std::optional<AotuFigthManage::Move> AotuFigthManage::nextMove() const {
    const auto canWalkTo = [this](Tile tile) { return !aStar_.findPath(activeTile(), tile).empty(); };
    for (const Goal& goal : plushList()) {
        const ExpandNpc* attacker = goal.target ? attackerOf(goal) : nullptr;
        if (attacker || (!goal.target && canWalkTo(goal.tile))) return Move{goal.tile, attacker};
    }
    for (const MapCell end : pilot_.endCells()) {
        if (canWalkTo(toTile(end))) return Move{toTile(end)};
    }
    return std::nullopt;
}

void AotuFigthManage::findMovePos() {
    const std::optional<Move> move = nextMove();
    if (!move) {
        pilot_.autoPass();
        return tellNoWay();
    }
    changeIndext_ = move->attacker ? move->attacker->changeIndext : minIndext_;
    move->attacker ? pilot_.findTouchNpcPath(activeTile(), move->tile, walker(), move->attacker->range())
                   : checkTitlePath(move->tile);
    pilot_.heroGo();
}

/// The living units: first those that counter the target, last those that it counters.
std::vector<const ExpandNpc*> AotuFigthManage::checkYouShi(const MapTarget& target) const {
    std::vector<const ExpandNpc*> units;
    for (const Ref<ExpandNpc>& unit : pieces().herolist) {
        if (!unit->isDown()) units.push_back(unit.get());
    }
    std::ranges::stable_sort(units, std::greater{}, [&](const ExpandNpc* unit) {
        return Formula::GetRestrictionState(unit->occupation(), target.occupation());
    });
    return units;
}

/// The best unit against the target that can come near enough to it, or null.
const ExpandNpc* AotuFigthManage::attackerOf(const Goal& goal) const {
    if (goal.target->isShielded()) return nullptr;
    const std::vector<const ExpandNpc*> units = checkYouShi(*goal.target);
    const auto attacker = std::ranges::find_if(units, [&](const ExpandNpc* unit) {
        return mover_.findMovePos(unit->range().atkRect, activeTile(), goal.tile).has_value();
    });
    return attacker == units.end() ? nullptr : *attacker;
}

bool AotuFigthManage::checkTitlePath(Tile tile) {
    return pilot_.findTouchTitlePath(activeTile(), tile, walker());
}

void AotuFigthManage::tellNoWay() {
    TipsWindow::create({.msg = "托管已无法继续进行,请手动操作或重新挑战此关卡!", .style = TipsWindow::Style::Ok});
}

void AotuFigthManage::findBattPos() {
    std::optional<Tile> leftmost;
    for (const Ref<ExpandNpc>& enemy : pieces().npclist) {
        const Tile tile = tmap_.getTankInTitle(*enemy);
        if (tile.x <= (leftmost ? leftmost->x : kLastBattlefieldColumn)) leftmost = tile;
    }
    if (leftmost && checkTitlePath({leftmost->x - 1, leftmost->y})) pilot_.heroGo();
}

const ExpandNpc& AotuFigthManage::walker() const {
    const auto found = std::ranges::find(pieces().herolist, minIndext_.value_or(0),
                                         [](const Ref<ExpandNpc>& unit) { return unit->changeIndext; });
    return *(found == pieces().herolist.end() ? pieces().tank : *found);
}

Tile AotuFigthManage::activeTile() const {
    return tmap_.getTankInTitle(*pieces().tank);
}

}  // namespace salient
