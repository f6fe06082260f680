#pragma once

#include "base/Random.h"
#include "common/Rules/BattleSimulation.h"
#include "server/Game/Player.h"

namespace salient::server {

/// Dice that draw from the server's generator, which must outlive them.
Dice diceOf(base::Random& random);

/// An account's line-up with its equipment, commander and achievements, ready for `simulateBattle`.
BattleSide battleSideOf(const Account& account);

/// Fights the player's line-up against another player's, for the client to play back.
FuckVsSnap fightEncounter(Player& player, const Account& opponent);

}  // namespace salient::server
