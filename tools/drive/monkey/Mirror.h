#pragma once

namespace drive {

class Driver;

/// Plays until the client's picture of the player is what the local server has saved. Throws, listing the differences,
/// if that takes longer than `seconds`. The server is sound.
void awaitAgreement(Driver& driver, double seconds);

/// The same for what an open shop or guild shows, which the client keeps nowhere else.
void awaitAgreementOnScreen(Driver& driver, double seconds);

}  // namespace drive
