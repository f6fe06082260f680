/*
 * Manages the player's units and which of them is active. addHero fills herolist in slot order and
 * leaves each unit hidden; ChangeHero must then pick one, since most other methods work through
 * pieces_.tank. The switch cross-fades the two units and refreshes what depends on the active one:
 * preview, range frame, depths, terrain and health. startCell_ carries the position over while no
 * unit is active.
 */
#include "client/Layer/TacticalMap/MapLineUp.h"

#include "client/Global/CardRows.h"
#include "client/Global/RunState.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"

namespace salient {
namespace {

/// Left of the board: where the units wait for the opening march, and the active one among them.
constexpr int kWaitingColumn = -1;
constexpr int kLeaderColumn = -2;
constexpr float kCrossFadeSeconds = 0.3f;
// Fading in and fading out share this tag, so a unit that is switched again quickly drops its old
// fade before the new one starts.
constexpr int kSwitchAction = 100;

}  // namespace

void MapLineUp::addHero(const CardData& card) {
    const SoldierSnap& snap = card.serverData;
    auto* unit = map_.board().emplace<ExpandNpc>(MapUnitDesc{
        .name = snap.tempID, .jd = snap.jieDuan, .level = snap.level, .star = snap.star, .soldierID = snap.soldierID});
    pieces_.herolist.emplace_back(unit);
    // Read after the unit is in the list, so slots count from 1, as unit() expects.
    unit->changeIndext = static_cast<int>(pieces_.herolist.size());
    unit->resetCurrent({}, map_.board().weather());
    unit->setPosition(map_.config().getTitleToPos({kWaitingColumn, startCell_.y}));
    unit->setVisible(false);
    // After a battle the army's full health has been counted already.
    if (!runState.NEED_RETURN_MAP) runState.GAME_PLAY_MAXHP += unit->combat().maxhp;
}

void MapLineUp::removeALLHero() {
    // The active unit's tile has to be read while that unit still exists.
    startCell_ = toCell(map_.activeTile());
    // The list is emptied before the first unit leaves its parent, so nothing that runs meanwhile
    // meets a half-removed line-up.
    for (const Ref<ExpandNpc>& unit : std::exchange(pieces_.herolist, {})) unit->removeFromParent();
    pieces_.tank = nullptr;
}

void MapLineUp::ChangeHero(int slot) {
    // Used only when no unit is active. After a battle the unit resumes at startCell_; on a new
    // run it starts left of the board, so a start cell of {1, 3} gives {-2, 3}. Otherwise the old
    // unit's tile replaces this.
    MapCell cell = runState.NEED_RETURN_MAP ? startCell_ : MapCell{kLeaderColumn, startCell_.y};
    if (pieces_.tank) {
        cell = toCell(map_.activeTile());
        salute(*pieces_.tank);
    }

    ExpandNpc& next = unit(slot);
    pieces_.tank = &next;
    salute(next);
    next.setPosition(map_.config().getTitleToPos(cell));
    next.setVisible(true);
    next.setOpacity(0);
    next.stopAction(kSwitchAction);
    next.run(act::fadeIn(kCrossFadeSeconds), kSwitchAction);
    // Spares whichever unit is pieces_.tank, so the new one must already be set there.
    showOnlyActiveUnit();

    // From here on the calls read the new active unit and its tile, so they must follow the change
    // of pieces_.tank and the new position.
    map_.preview().clear();
    map_.ranges().createAtkFrame();
    map_.field().allZOrder();
    takeTerrain();
    updateHpProg();
}

void MapLineUp::showOnlyActiveUnit() {
    for (const Ref<ExpandNpc>& unit : pieces_.herolist) {
        // Units already hidden are passed over, so they do not start fading again.
        if (unit.get() != pieces_.tank.get() && unit->isVisible()) retire(*unit);
    }
    pieces_.tank->ShowUI();
    pieces_.tank->showLampstand();
}

void MapLineUp::retire(ExpandNpc& unit) {
    unit.HideUI();
    unit.hideLampstand();
    unit.stopAction(kSwitchAction);
    unit.run(act::sequence({act::fadeOut(kCrossFadeSeconds), act::hide()}), kSwitchAction);
}

void MapLineUp::salute(ExpandNpc& unit) {
    if (unit.isDown()) return;
    unit.Stand();
    unit.setAnimation(UnitAnimation::kWin);
}

int MapLineUp::getSoldierIndext(Occupation occupation) const {
    for (const Ref<ExpandNpc>& unit : pieces_.herolist) {
        // Does not ask whether the unit lives, so the slot may belong to a fallen one.
        if (unit->occupation() == occupation) return unit->changeIndext;
    }
    return 1;
}

ExpandNpc* MapLineUp::firstLiving() const {
    for (const Ref<ExpandNpc>& unit : pieces_.herolist) {
        if (!unit->isDown()) return unit.get();
    }
    return nullptr;
}

ExpandNpc& MapLineUp::findHpMin() const {
    // Compares health lost, not the share: 300 lost of 1000 comes before 90 lost of 100. A fallen
    // unit counts as -1, below the 0 of an unhurt one, and the first of equals wins. The list must
    // not be empty, since the result is dereferenced.
    return **std::ranges::max_element(pieces_.herolist, {}, [](const Ref<ExpandNpc>& unit) {
        return unit->isDown() ? -1 : unit->combat().maxhp - unit->getHP();
    });
}

double MapLineUp::totalHp() const {
    double total = 0;
    for (const Ref<ExpandNpc>& unit : pieces_.herolist) total += unit->getHP();
    return total;
}

int MapLineUp::nearestReach() const {
    std::optional<int> nearest;
    for (const Ref<ExpandNpc>& unit : pieces_.herolist) {
        if (unit->isDown()) continue;
        // The smallest column offset that this unit can hit; its atkRect must not be empty. If one
        // unit starts at 2 and another at 1, the result is 1. With nobody alive it is 0.
        const int reach = std::ranges::min(unit->range().atkRect, {}, &RangeOffset::dx).dx;
        nearest = std::min(nearest.value_or(reach), reach);
    }
    return nearest.value_or(0);
}

void MapLineUp::gatherFollowers() {
    for (const Ref<ExpandNpc>& unit : pieces_.herolist) unit->setPosition(pieces_.tank->position());
}

void MapLineUp::takeTerrain() {
    pieces_.tank->resetCurrent(map_.board().terrainAt(map_.activeTile()), map_.board().weather());
}

void MapLineUp::revealFog() {
    map_.fog().visible(pieces_.tank->lookTitleDate(map_.activeTile()));
}

void MapLineUp::updateHpProg() {
    std::vector<double> shares;
    // One share for each slot, in slot order and with the fallen included, so that the shares line
    // up with the cards.
    for (const Ref<ExpandNpc>& unit : pieces_.herolist) shares.push_back(unit->getHP() / unit->combat().maxhp);
    map_.display().cards().updateHp(shares);
}

void MapLineUp::updateSkillBar() {
    std::vector<double> shares;
    for (const Ref<ExpandNpc>& unit : pieces_.herolist) {
        // The lower bound of 1 keeps a skill without a cool-down from dividing by zero.
        shares.push_back(static_cast<double>(unit->skillRound) / std::max(unit->s().coolDownRoundTotal, 1));
        unit->setSkillCD(unit->skillRound);
    }
    for (const Ref<ExpandNpc>& enemy : pieces_.npclist) enemy->setSkillCD(enemy->skillRound);
    map_.display().cards().updateSkillBar(shares);
}

}  // namespace salient
