#pragma once

#include <map>
#include <optional>

#include "common/Data/PropertyAddition.h"
#include "common/Protocol/Formation.h"
#include "common/Rules/Slot.h"

// The player's army on its way into a battle, and out of it.

namespace salient {

/// One unit of the army that the player takes into a battle.
struct ArmyUnit {
    int id = 0;  ///< The troop template.
    int level = 0;
    int jieduan = 0;
    std::optional<int> star;
    std::optional<int> hp;  ///< What is left of it; absent while it is unhurt.
    Id soldierID;
    bool isEm = false;                       ///< It is the hired unit.
    std::optional<MainStats> addition;       ///< The bonus of the endless challenge, in per cent.
    std::optional<SoldierSnap> soldierSnap;  ///< The player's own card; absent for the hired unit.

    bool isDown() const { return hp && *hp <= 0; }
};

using PlayCard = std::map<Slot, ArmyUnit>;

/// A unit that has come through a battle.
struct Survivor {
    double hp = 0;
    Id localId;
};

using Survivors = std::map<Slot, Survivor>;

}  // namespace salient
