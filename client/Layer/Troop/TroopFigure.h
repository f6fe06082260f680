#pragma once

#include "client/Roles/Role.h"

namespace salient {

/// A troop as its screens show it: running on the pedestal of its stage, without its bars.
std::unique_ptr<Role> troopFigure(const SoldierSnap& card);

/// Shows it in `area` in place of the figure before. The same troop at the same stage runs on.
void showTroopFigure(Node& area, const SoldierSnap& card, Vec2 place);

}  // namespace salient
