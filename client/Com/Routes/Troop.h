#pragma once

#include "client/Com/Engine.h"

namespace salient {
struct SoldierSnap;
}

namespace salient::Routes {

std::unique_ptr<Scene> troopScene();
/// Shows the barracks in a `HostingWindow`. `onClosed` runs once that is gone.
void openBarracks(std::function<void()> onClosed);

/// Shows the detail of another player's troop card, in a popup host that a tap outside does not close.
void openForeignCard(const SoldierSnap& card);

}  // namespace salient::Routes
