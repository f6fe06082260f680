#pragma once

#include "client/Com/Listeners.h"

namespace salient {

/// Shows the card popup for each troop card that the player gains, and for the fragments that he gets in place of a
/// card he owns already.
class addCardManager {
public:
    void start(const Owner& owner);
    void stop() { listeners_.clear(); }

private:
    Listeners listeners_;
};

}  // namespace salient
