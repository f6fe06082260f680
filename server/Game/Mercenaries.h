#pragma once

#include "server/Game/Player.h"

namespace salient::server {

/// The player has picked the troops for his next battle, and saved them. Whoever he has hired just before is with them.
struct LineUpPicked {};

/// Pays for the card that the player has hired for the battle that begins now, and hands it over. Refuses any other.
SoldierSnap takeHired(Player& player, Id employID);

}  // namespace salient::server
