#pragma once

#include <cstddef>
#include <functional>

#include "base/Within.h"

namespace bake {

using base::within;

/// Calls `work` with 0 to `count` - 1 on all cores. Throws the error of the lowest index that failed, if any did.
void inParallel(std::size_t count, const std::function<void(std::size_t)>& work);

}  // namespace bake
