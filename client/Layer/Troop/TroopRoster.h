#pragma once

#include <string>
#include <vector>

#include "common/Data/Occupation.h"
#include "common/Data/PropertyAddition.h"
#include "common/Data/Row.h"
#include "common/Protocol/Soldier.h"

// Every troop of the game, as the barracks lists it.

namespace salient {

struct RosterEntry {
    const Row* troop;  ///< Of `SoldierTemp`; never null.
    std::string name;  ///< At the card's advance stage.
    MainStats stats;   ///< Of its level, with equipment; the speed is that of level 1.
    int fight = 0;
    int level = 1;
    int jieDuan = 1;
    int fragments = 0;
    Id soldierID;  ///< The player's card; none for a troop that he does not own.

    int id() const { return troop->integer("tempID"); }
    int quality() const { return troop->integer("starLevel"); }
    int fragmentsNeeded() const { return troop->integer("splitCount"); }
    bool isOwned() const { return bool(soldierID); }
    bool canRecruit() const { return !isOwned() && fragments >= fragmentsNeeded(); }
};

/// A line of the list: up to two troops, or none in the line that parts the owned ones from the others.
using RosterRow = std::vector<RosterEntry>;

/// The whole list by the player's present state, or that of one occupation. Owned troops come first, by level; the
/// others by the fragments held.
std::vector<RosterRow> troopRoster(std::optional<Occupation> occupation = {});

}  // namespace salient
