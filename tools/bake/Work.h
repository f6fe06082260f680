#pragma once

#include <cstddef>
#include <functional>
#include <string_view>

#include "base/Error.h"

namespace bake {

/// Runs `work`; an error that it throws goes on with `origin` in front of its message.
template <class Work>
auto within(std::string_view origin, Work&& work) {
    try {
        return work();
    } catch (const base::Error& error) {
        base::fail("{}: {}", origin, error.what());
    }
}

/// Calls `work` with 0 to `count` - 1 on all cores. Throws the error of the lowest index that failed, if any did.
void inParallel(std::size_t count, const std::function<void(std::size_t)>& work);

}  // namespace bake
