#pragma once

#include "server/Game/Player.h"

// A player's stamina is `tiLi`, which recovers with time up to a cap, and `buyTiLi`, which was bought or given.
namespace salient::server {

int staminaOf(const Account& account);

/// Fills `tiLi` up to the cap; the rest goes to `buyTiLi`.
void gainStamina(Account& account, int amount);

/// Spends `tiLi` first, so that recovery starts at once. Refuses when there is not enough.
void spendStamina(Account& account, int amount);

}  // namespace salient::server
