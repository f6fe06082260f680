#pragma once

#include <functional>
#include <vector>

#include "client/Com/Army.h"
#include "client/Layer/Battle/Battlefield.h"

namespace salient {

/// The phase before a simulated battle, which lasts as long as this node: the player drags his units from slot to slot,
/// and a touch on any unit marks those that its attack would reach.
class Deployment : public Node {
public:
    /// `movedToEmptySlot` hears of each drop on a slot that was free.
    Deployment(Battlefield& field, std::function<void()> movedToEmptySlot);

    /// Puts every unit at rest on its slot.
    void settle();
    /// Ends the phase, and removes this node.
    void finish();

private:
    void pickUp(BattleUnit& unit);
    void drag(BattleUnit& unit, const Touch& touch);
    /// Nothing between the slots.
    std::optional<Slot> slotUnder(const BattleUnit& unit, const Touch& touch) const;
    void drop(BattleUnit& unit);
    void select(BattleUnit& unit);
    void showAttackRange(const BattleUnit& unit, Slot from);

    Battlefield& field_;
    BattleHalf& own_;
    std::function<void()> movedToEmptySlot_;
    Ref<Node> slotFrames_;
    Ref<BattleUnit> held_;
    Slot dropSlot_ = Slot::s1;
};

/// The cards of the slots 1 to 9 as an army stands. A mercenary's slot counts as empty, and the cards that came dead
/// fill the free slots, so that they keep a place in the saved line-up.
std::vector<Id> lineUpOf(const BattleHalf& half, const PlayCard& playCard);

}  // namespace salient
