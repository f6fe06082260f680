#pragma once

#include <functional>

#include "client/Com/Engine.h"
#include "common/Data/Id.h"

namespace salient {

struct SoldierSnap;

/// Short roads to popups that many screens open.
namespace Tool {

/// Fetches another player's troop card, or a mercenary by its `employID` as `ownerID`. `callback` is not called if
/// the server has no such card.
void SeeSoldier(Owner owner, Id ownerID, Id soldierID, std::function<void(const SoldierSnap&)> callback,
                bool isHired = false);
/// The same, and shows its detail unless the scene has been left by then.
void SeeSoldierAndShow(Id ownerID, Id soldierID, bool isHired = false);

/// Shows the help page of a `words` row, which must exist.
void createHelpLayer(int wordsID);

void openVipLayer();

/// Makes all that lies below a node fade with it.
void setAllChildrenOpacity(Node& node);

}  // namespace Tool
}  // namespace salient
