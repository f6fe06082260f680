#pragma once

namespace drive {

class Driver;

/// Throws, listing the differences, unless the client's picture of the player is what the local server has saved.
/// The player is in the game, and no request is in flight.
void requireClientMirrorsServer(Driver& driver);

}  // namespace drive
