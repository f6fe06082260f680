#pragma once

namespace drive {

class Driver;

/// Plays until the client's picture of the player is what the local server has saved. Throws, listing the differences,
/// if that takes longer than `seconds`. The server is sound.
void awaitAgreement(Driver& driver, double seconds);

}  // namespace drive
