#pragma once

#include "base/Random.h"
#include "tools/drive/monkey/Hand.h"
#include "tools/drive/monkey/Ledger.h"

namespace drive {

/// Plays at random while the local server misbehaves, in rounds. After each the server is healed, and taps alone must
/// lead back to a town that works, where the client's state must be the server's. No screen may show a reward that
/// was not granted. Whatever breaks one of these rules throws.
///
/// It vouches only for rewards that were granted after it was made, so make it before opening the first screen.
class Monkey {
public:
    /// Under one seed, monkeys of different names play differently.
    Monkey(Driver& driver, std::string_view name);

    /// The touches that find the way back come on top of `taps`; a round that ends on a backdrop is the last.
    /// Errors are not written unless the log is on, since
    /// every damaged record raises one.
    void play(int taps);
    /// All touches so far.
    int touches() const { return touches_; }

private:
    void sabotage();
    void goHome();
    void noteTouch();
    bool isOnBackdrop();
    bool isInWorkingTown();

    Driver& driver_;
    base::Random random_;
    Hand hand_{driver_, random_};
    Ledger ledger_;
    int touches_ = 0;
};

}  // namespace drive
