/*
 * Wraps the rules generator in one shared function, created on first use.
 */
#include "common/Rules/Dice.h"

#include "base/Random.h"

namespace salient {

const Dice& rulesDice() {
    static const Dice dice = [](int low, int high) { return base::Random::rules().between(low, high); };
    return dice;
}

}  // namespace salient
