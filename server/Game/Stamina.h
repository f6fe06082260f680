#pragma once

#include "server/Game/Player.h"

// A player's stamina is `tiLi`, which recovers with time up to a cap, and `buyTiLi`, which was bought or given.
namespace salient::server {

int staminaOf(const Account& account);

/// Fills `tiLi` up to the cap; the rest goes to `buyTiLi`.
void gainStamina(Account& account, int amount);

/// Spends `tiLi` first, so that recovery starts at once. Refuses when there is not enough.
void spendStamina(Account& account, int amount);

/// How many points of anything have come back with time, one in each `interval` of seconds and `room` at most. `since`
/// is the second from which the next is counted, and moves on: time spent without room earns nothing.
int pointsRecovered(std::int64_t& since, int interval, int room);

}  // namespace salient::server
