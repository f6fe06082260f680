#pragma once

#include <string_view>

#include "client/Effect/ScrollingBackground.h"
#include "client/Layer/Battle/BattleUnit.h"
#include "engine/Render/ClippingNode.h"
#include "engine/Render/DrawNode.h"

namespace salient {

/// One side's half of the split screen: its scrolling ground, cut along the slanted seam, and its army.
class BattleHalf : public engine::ClippingNode {
public:
    /// How deep a dimming lies: over the units, of which the lifted ones stay bright, or under them all.
    enum class Dim { OverUnits = 1050, UnderUnits = 100 };

    /// `scenery` names the three images "fight_bg/<scenery>_01.png" to "_03.png".
    BattleHalf(Side side, std::string_view scenery);

    Side side() const { return side_; }
    /// The size that the grid and the effects are placed in fractions of; the seam leans over its edge.
    Size area() const { return area_; }
    ScrollingBackground& scrolling() { return *scrolling_; }
    /// The middle of a slot, in this half.
    Vec2 GetArmyPos(Slot slot) const;

    // The army: the units that are still in the fight.

    BattleUnit& enlist(const RoleArgs& args, Slot slot);
    BattleUnit* at(Slot slot) const { return army_[slot].get(); }
    /// In slot order.
    std::vector<BattleUnit*> army() const;
    bool isBeaten() const { return army().empty(); }
    double totalHP() const;
    /// Gives a unit another slot, and its old one to the unit that stood there. Neither moves yet.
    void reassign(BattleUnit& unit, Slot slot);
    /// Takes a unit out of the army. It stays behind on the ground, and is removed once that has carried it off.
    void dismiss(BattleUnit& unit);
    /// One frame of the march: stains and dismissed units pass with the ground, beaten-back units catch up.
    void advance(float seconds);

    // Effects

    /// Nothing for an empty name.
    void PlayDamageEffect(Slot slot, std::string_view effect, bool shake, bool mirrored);
    /// Replaces any earlier dimming.
    void dim(Dim depth);
    void undim();
    /// Moves the seam so many points into the other half.
    void widen(float distance);

private:
    void seat(BattleUnit* unit, Slot slot);

    Side side_;
    Size area_;
    engine::DrawNode* outline_;
    ScrollingBackground* scrolling_;
    SlotMap<Ref<BattleUnit>> army_;
    UnitList dismissed_;
    Ref<Node> shade_;
};

}  // namespace salient
