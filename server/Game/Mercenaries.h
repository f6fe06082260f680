#pragma once

#include "server/Game/Player.h"

namespace salient::server {

/// The card that the player has hired last, which is his for one battle: it is handed over once. Refuses any other.
SoldierSnap takeHired(Player& player, Id employID);

}  // namespace salient::server
