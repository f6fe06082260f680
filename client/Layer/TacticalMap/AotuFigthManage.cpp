#include "client/Layer/TacticalMap/AotuFigthManage.h"

#include <algorithm>

#include "client/Layer/TacticalMap/Board/Block.h"
#include "client/Layer/TacticalMap/Board/ExpandNpc.h"
#include "client/Layer/TacticalMap/Board/Stairs.h"
#include "client/Layer/TacticalMap/Board/TitleMap.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "client/Widget/Popup/TipsWindow.h"

namespace salient {
namespace {

constexpr float kSwitchSeconds = 0.8f;
constexpr float kNoSwitchSeconds = 0.1f;

/// Auto-play looks no further: in points, in columns on a battlefield, and in fuel for a step.
constexpr float kHorizon = 10000;
constexpr int kLastBattlefieldColumn = 100;
constexpr int kDearestStep = 1000;

/// Stairs count as so much further right, so that whatever stands in their column is dealt with first.
constexpr Vec2 kStairsHandicap{1, 0};

}  // namespace

struct AotuFigthManage::Goal {
    Vec2 position;
    Tile tile;
    const MapTarget* target;  ///< null for stairs
};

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
        if (piece.x() > pieces().tank->x() && position.x < kHorizon) {
            goals.push_back({position, tmap_.getTankInTitle(piece), target});
        }
    };
    for (const Ref<ExpandNpc>& enemy : pieces().npclist) consider(*enemy, enemy.get());
    for (const Ref<Stairs>& stairs : pieces().JumpList) consider(*stairs, nullptr);
    for (const Ref<Block>& block : pieces().blocklist) consider(*block, block.get());
    std::ranges::stable_sort(goals, {}, [](const Goal& goal) { return std::pair(goal.position.x, -goal.position.y); });
    return goals;
}

void AotuFigthManage::findMovePos() {
    for (const Goal& goal : plushList()) {
        if (!goal.target) changeIndext_ = minIndext_;
        if (goal.target ? checkPath(goal) : checkTitlePath(goal.tile)) return pilot_.heroGo();
    }
    toMapEnd();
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

bool AotuFigthManage::checkPath(const Goal& goal) {
    if (goal.target->isShielded()) return false;
    for (const ExpandNpc* unit : checkYouShi(*goal.target)) {
        if (!pilot_.findTouchNpcPath(activeTile(), goal.tile, walker(), unit->range())) continue;
        changeIndext_ = unit->changeIndext;
        return true;
    }
    return false;
}

bool AotuFigthManage::checkTitlePath(Tile tile) {
    return pilot_.findTouchTitlePath(activeTile(), tile, walker());
}

void AotuFigthManage::toMapEnd() {
    if (const auto end = pilot_.endPos(); end && checkTitlePath(toTile(*end))) return pilot_.heroGo();
    pilot_.autoPass();
    tellNoWay();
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
