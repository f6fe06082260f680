/*
 * Keeps the fuel of a run, starting full at the amount in the map's data. Each paid round lowers
 * it by the active unit's cost; an unpaid one empties it and summons the fuel-out boss, unless the
 * goal wants the fuel spent.
 */
#include "client/Layer/TacticalMap/MapFuel.h"

#include "client/Layer/TacticalMap/MapState.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"

namespace salient {
namespace {

bool isShown() {
    return mapState.GAME_MAP_MODEL != MapModel::Battlefield;
}

}  // namespace

// m_oil_ copies oil_, so oil_ must stay declared before it.
MapFuel::MapFuel(MinMapUIPanel& map) : map_(map), oil_(map.mapTempData().integer("oil")), m_oil_(oil_) {}

int MapFuel::oilSize() const {
    return map_.activeUnit().decOil();
}

bool MapFuel::oilReduce() {
    if (mapState.PLAY_ACTION == MapPhase::PLAY_TOBOSS) return false;
    // The cost must be exceeded, not just met: at a cost of 10, 11 left becomes 1, but 10 left
    // counts as unpaid and drops to 0.
    const bool isPaid = canPay();
    m_oil_ = isPaid ? m_oil_ - oilSize() : 0;
    map_.display().mapTopUi().updateOil(m_oil_);
    if (isShown()) map_.activeUnit().labelOil(oilSize());
    if (!isPaid && !map_.goal().wantsFuelSpent()) map_.oilBoss().summon();
    return isPaid;
}

void MapFuel::oilPlus(int amount) {
    m_oil_ = std::min(m_oil_ + amount, oil_);
    map_.display().mapTopUi().GetOilTips(amount);
    map_.display().mapTopUi().updateOil(m_oil_);
}

void MapFuel::showCans(int count, Vec2 place) const {
    if (isShown()) map_.board().createOilIcon(map_, count, place);
}

void MapFuel::forecast(int steps) const {
    const int cost = oilSize() * steps;
    // The cost widens the scale: 50 left of 100 with a cost of 20 gives 50 / 120, about 42
    // percent. The lower bound of 1 prevents a division by zero.
    const float percent = 100.0f * static_cast<float>(m_oil_) / static_cast<float>(std::max(oil_ + cost, 1));
    map_.display().mapTopUi().updateOilFor(percent, cost);
}

}  // namespace salient
