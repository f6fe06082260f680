/*
 * Lets the left army be rearranged by touch and previews attacks for both armies. A drag runs
 * through pickUp, drag and drop, which share held_, the unit under the finger, and dropSlot_, the
 * slot it would land on. The army itself changes at the drop; until then just the picture moves.
 * Units on the right react to the first touch alone, with their selection and attack range.
 */
#include "client/Layer/Battle/Deployment.h"

#include <algorithm>

#include "engine/Render/Sprite.h"

namespace salient {
namespace {

constexpr Color kHeldColor{0, 200, 0};
constexpr int kHeldZ = 9;
/// Where a finger counts as over a slot, from the slot's middle.
constexpr Rect kDropArea{-100, -60, 200, 150};
/// The areas overlap. So close to where it took the unit, the finger is still over the unit's own slot.
constexpr float kTapReach = 24;

}  // namespace

Deployment::Deployment(Battlefield& field, std::function<void()> movedToEmptySlot)
    : field_(field),
      own_(field.half(Side::Left)),
      movedToEmptySlot_(std::move(movedToEmptySlot)),
      slotFrames_(own_.emplace<Node>()) {
    for (const Slot slot : kSlots) {
        auto* frame = slotFrames_->emplace<engine::Sprite>("zhandou/paibukuang/paibukuang_06.png");
        frame->setName(slotName(slot));
        frame->setPosition(own_.GetArmyPos(slot));
    }
    for (BattleUnit* unit : own_.army()) {
        unit->setTouchBegan([this, unit](const Touch&) { pickUp(*unit); });
        unit->setTouchMoved([this, unit](const Touch& touch) { drag(*unit, touch); });
        unit->setTouchEnded([this, unit](const Touch&) { drop(*unit); });
    }
    for (BattleUnit* unit : field_.half(Side::Right).army()) {
        unit->setTouchBegan([this, unit](const Touch&) { select(*unit); });
    }
}

void Deployment::settle() {
    held_ = nullptr;
    for (BattleUnit* unit : own_.army()) {
        // This also stops a slide that is under way.
        unit->Flash();
        unit->goHome();
    }
    field_.hideUserAndTarget();
}

void Deployment::finish() {
    settle();
    for (BattleUnit* unit : field_.units()) {
        // The handlers capture this node, so they have to go before it is removed. Removal comes
        // last, as nothing may use the node's members after it.
        unit->setTouchBegan(nullptr);
        unit->setTouchMoved(nullptr);
        unit->setTouchEnded(nullptr);
        unit->hideForesight();
    }
    slotFrames_->removeFromParent();
    removeFromParent();
}

void Deployment::pickUp(BattleUnit& unit) {
    // Sends a unit that another finger still holds back to its slot. Later moves and the release
    // of that finger then fail the held_ test and change nothing.
    settle();
    held_ = &unit;
    dropSlot_ = unit.slot();
    unit.setZ(unit.originZ() + kHeldZ);
    unit.Flash(kHeldColor);
    select(unit);
}

void Deployment::drag(BattleUnit& unit, const Touch& touch) {
    if (held_ != &unit) return;
    unit.setPosition(unit.position() + touch.delta());
    const std::optional<Slot> slot = slotUnder(unit, touch);
    // Between the slots the last one found stays in force: a unit dragged from slot 1 over slot 2
    // and let go in a gap lands on slot 2.
    if (!slot || *slot == dropSlot_) return;
    dropSlot_ = *slot;
    showAttackRange(unit, dropSlot_);
}

std::optional<Slot> Deployment::slotUnder(const BattleUnit& unit, const Touch& touch) const {
    if (touch.travel().length() <= kTapReach) return unit.slot();
    const Vec2 finger = own_.toLocal(touch.location);
    // Where areas overlap, the first match in the order of kSlots wins, not the nearest slot.
    const auto slot =
        std::ranges::find_if(kSlots, [&](Slot each) { return kDropArea.contains(finger - own_.GetArmyPos(each)); });
    return slot == kSlots.end() ? std::nullopt : std::optional(*slot);
}

void Deployment::drop(BattleUnit& unit) {
    if (held_ != &unit) return;
    held_ = nullptr;
    // Read before reassign, which changes who stands there. On a drop back onto its own slot this
    // is the unit itself, so the slot does not count as empty and the callback stays silent.
    BattleUnit* other = own_.at(dropSlot_);
    own_.reassign(unit, dropSlot_);
    if (other && other != &unit) other->slideHome();
    unit.slideHome();
    if (!other) movedToEmptySlot_();
}

void Deployment::select(BattleUnit& unit) {
    field_.hideUserAndTarget();
    unit.showSelectCricle();
    showAttackRange(unit, unit.slot());
}

// The slot is passed separately because a dragged unit still belongs to its old slot while the
// preview is worked out from the one under the finger.
void Deployment::showAttackRange(const BattleUnit& unit, Slot from) {
    for (BattleUnit* each : field_.units()) each->hideForesight();
    for (const HitTarget& target : field_.targetsOf(unit.combat().actionWay, {unit.side(), from})) {
        if (BattleUnit* marked = field_.at({opposite(unit.side()), target.pos})) {
            marked->showForesight(target.damageRate);
        }
    }
}

std::vector<Id> lineUpOf(const BattleHalf& half, const PlayCard& playCard) {
    std::vector<Id> dead;
    // Cards that are down wait here in the order of playCard, mercenaries left out. With card A on
    // slot 1, a mercenary on slot 3 and one dead card D, the result is A, D and then empty ids:
    // the mercenary's place is not given to a dead card.
    for (const auto& [slot, card] : playCard) {
        if (card.isDown() && !card.isEm) dead.push_back(card.soldierID);
    }
    std::vector<Id> ids;
    auto nextDead = dead.begin();
    for (const Slot slot : kSlots) {
        if (const BattleUnit* unit = half.at(slot)) {
            ids.push_back(unit->args().isEm ? Id{} : unit->args().soldierID);
        } else {
            ids.push_back(nextDead == dead.end() ? Id{} : *nextDead++);
        }
    }
    return ids;
}

}  // namespace salient
