#pragma once

#include <cmath>

#include "base/Error.h"

namespace engine::files {

/// A length, time, angle or factor as a resource file gives it. Throws for what no such number can be, so that
/// nothing worked out from it is infinite or too large for an integer.
inline float measure(double number) {
    constexpr double kLargest = 1e6;
    base::require(std::abs(number) <= kLargest, "the number {} is out of range", number);
    return static_cast<float>(number);
}

}  // namespace engine::files
