#pragma once

#include "common/Protocol/Soldier.h"

namespace salient {

/// What a card gives when another devours it: all that it has gained since level 1, and its template's own worth.
int devouredExp(const SoldierSnap& card);

/// Where a card's experience stands: at a level, of which it has `exp`, and `need` leads to the next.
struct LevelProgress {
    int level = 0;
    int exp = 0;
    int need = 0;

    bool operator==(const LevelProgress&) const = default;
};
/// How far more experience would take a card, were it not for the caps on its level. A full bar is the next level.
LevelProgress progressWith(const SoldierSnap& card, int exp);

}  // namespace salient
