#pragma once

#include "client/Com/Engine.h"
#include "common/Data/Id.h"

namespace salient {
struct SoldierSnap;
}

namespace salient::Routes {

/// The troop screen, on the card given or else on the first.
std::unique_ptr<Scene> troopScene(Id soldierID = {});
/// The troop encyclopedia, with one troop marked if `tempID` names one.
std::unique_ptr<Scene> atlasScene(int tempID = 0);
/// Opens the encyclopedia's detail of a troop template over the running scene.
void openAtlasDetail(int tempID);
/// Shows the barracks in a `HostingWindow`. `onClosed` runs once that is gone.
void openBarracks(std::function<void()> onClosed);

/// Opens the line-up editor over the running scene, just under its top bar. The bar's back button closes it, and then
/// `onClosed` runs in place of the shell's own way back to the town.
void openLineUpEditor(std::function<void()> onClosed = nullptr);
/// Shows the detail of another player's troop card, in a popup host that a tap outside does not close.
void openForeignCard(const SoldierSnap& card);

}  // namespace salient::Routes
