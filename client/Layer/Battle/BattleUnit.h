#pragma once

#include <vector>

#include "client/Roles/Role.h"

namespace salient {

/// 1 for the side that faces right, else -1.
inline float forwardOf(Side side) {
    return side == Side::Left ? 1 : -1;
}

/// A unit on the grid of a battle: it has a slot, is knocked back from it and walks up to it again.
class BattleUnit : public Role {
public:
    BattleUnit(const RoleArgs& args, Side side);

    Side side() const { return place_.side; }
    Slot slot() const { return place_.slot; }
    Place place() const { return place_; }
    /// Gives it a slot and the point at which it stands there, without moving it.
    void setHome(Slot slot, Vec2 position);
    /// Puts it on its slot, at once or with a short slide.
    void goHome();
    void slideHome();
    /// The drawing order of its slot: lower rows cover higher ones.
    int originZ() const;

    /// Raises it above the dimming of its half, or lets it down again.
    void setLifted(bool lifted);
    /// Pushes it away from the seam by one hit's share of an attack of so many hits.
    void beatBack(int hits);
    /// Whether it walks back to its slot, which a side does once the attack on it is over.
    void setCatchingUp(bool catchingUp) { beingCatchUp_ = catchingUp; }
    /// So many seconds of that walk.
    void catchUp(float seconds);

    /// Fires a normal attack column by column. `done` runs when the last shot is over. False without a target.
    bool fire(const std::vector<HitTarget>& targets, std::function<void()> done = {});
    /// Runs a distance sideways, without its panel, and halts.
    void dash(float distance, float seconds);

private:
    Place place_;
    Vec2 home_;
    float backDis_ = 0;
    bool beingCatchUp_ = false;
};

/// Some units of a battle. Each may have left it by the time it is used.
using UnitList = std::vector<Ref<BattleUnit>>;

}  // namespace salient
