#pragma once

// What happens when the connection or the login is lost during play.

namespace salient::PlayerInfo {

/// Starts listening for socket errors, which offer a reconnect, and for the server's warnings.
void CreatePlayerTips();
/// False from the loss of the connection until play has been resumed.
bool isConnected();

/// The wait overlay of a reconnect and of the snapshot that follows a loss. There is at most one.
void addLoading();
void removeLoading();

}  // namespace salient::PlayerInfo
