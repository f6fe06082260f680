#pragma once

#include "common/Data/Occupation.h"
#include "common/Data/PropertyAddition.h"
#include "common/Protocol/Soldier.h"

namespace salient {

/// A troop's stats as the screens show them: the total is white plus green.
struct SoldierProperty {
    MainStats white;  ///< Level, star, equipment and commander.
    MainStats green;  ///< What achievements and group skills add to that.

    MainStats total() const { return white + green; }
};

/// What a star adds to the troops of an occupation. Throws for an unknown star.
MainStats starBonus(Occupation occupation, int star);

/// A troop template's stats at a level and a star, each rounded up. Throws when a row is missing.
MainStats baseStats(int tempID, int level, int star);

/// A card's base stats with its equipment.
MainStats cardStats(const SoldierSnap& card);

/// Adds to `white` the green values that the `fractions` give, each rounded down.
SoldierProperty withBonus(const MainStats& white, const MainStats& fractions);

/// One number for how strong a troop with these stats is.
int fightValueOf(const MainStats& stats);

}  // namespace salient
