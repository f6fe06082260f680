#pragma once

#include "base/Random.h"
#include "common/Rules/BattleSimulation.h"
#include "server/Game/Account.h"

namespace salient::server {

/// Dice that draw from the server's generator, which must outlive them.
Dice diceOf(base::Random& random);

/// An account's line-up with its equipment, commander and achievements, ready for `simulateBattle`.
BattleSide battleSideOf(const Account& account);

}  // namespace salient::server
