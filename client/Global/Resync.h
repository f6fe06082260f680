#pragma once

// Keeps the player's state equal to the server's when something that the server said did not arrive.

namespace salient::PlayerInfo {

/// From now until the login ends, every `NET_RECORD_LOST` calls for a `resync`.
void watchForLosses();

/// Fetches the snapshot and the count of unread mail again, without disturbing the screen. Then the usual update events
/// are sent, and `NET_RESYNCED`. An attempt that fails is repeated, at ever longer intervals.
void resync();

}  // namespace salient::PlayerInfo
