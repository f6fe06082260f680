#pragma once

#include <functional>

namespace salient {

/// Draws a whole number from `low` to `high`, both included. Every chance in the rules comes from one of these.
using Dice = std::function<int(int low, int high)>;

/// Dice that draw from the program's generator for rules.
const Dice& rulesDice();

}  // namespace salient
