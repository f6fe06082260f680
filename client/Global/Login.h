#pragma once

// The life of a login: what is registered at its first snapshot, and let go at its end.

namespace salient {
struct EnterGameRequest;
}

namespace salient::PlayerInfo {

/// Asks to enter the chosen server with the stored account and role.
EnterGameRequest enterGameRequest();

/// Whether the registrations of a login are in place.
bool isLoggedIn();

/// Makes the registrations unless they are in place, and a new tutorial step store in any case.
void init();

/// Lets go of the connection and of every listener and timer of the login, forgets its state and shows the start
/// screen.
void endLogin();

}  // namespace salient::PlayerInfo
