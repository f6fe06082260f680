#pragma once

#include <vector>

#include "client/Roles/RoleMarks.h"
#include "client/Widget/Overlay.h"
#include "common/Rules/AttackMode.h"

namespace salient {

class Role;

/// The line-up editor: the player drags the units of the saved line-up about the own grid, and sees on the enemy's what
/// each of them would hit from its place. It adds no card and removes none.
class Lineup : public Layer {
public:
    Lineup();

private:
    /// A slot of the own grid.
    struct Place {
        Slot slot;
        Ref<Node> panel;
        Ref<Role> unit;
    };

    void buildGround();
    void placeUnits();
    bool grab(Place& place, const Touch& touch);
    void release(Place& place, std::optional<Vec2> finger);
    void glide(Place& place, std::function<void()> done);
    void settle(const Place& place);
    void showFightAir(const Role& unit, Slot slot);
    void save();

    std::vector<Place> places_;
    SlotMap<std::unique_ptr<RoleMarks>> marks_;
    FightAttackMode mode_ = FightAttackMode::preview();
    Ref<Role> select_;
    bool touchLock_ = false;  ///< From a touch on a unit until it has come to rest.
};

}  // namespace salient
