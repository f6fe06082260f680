#pragma once

#include "common/Protocol/Soldier.h"

// What the tutorial asks for on the troop screen, and whether it has been done.

namespace salient::TroopLesson {

enum class Deed {
    Open,
    Done,
    Impossible,  ///< The player lacks what it takes.
};

/// An artillery card stands in the saved line-up.
Deed fieldArtillery();
/// A fielded tank wears a gun.
Deed wearEquipment();
/// That gun has been levelled up.
Deed improveEquipment();

/// The fielded tank that wears the gun or, before there is one, can put one on. Null when there is none.
const SoldierSnap* tank();

}  // namespace salient::TroopLesson
