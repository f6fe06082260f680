#pragma once

#include <cstddef>

namespace engine {

/// How many items ahead a walk over scattered objects asks for memory, so that it arrives before it is needed.
constexpr std::size_t kLookAhead = 8;

/// Starts loading an object into the processor's cache. A scene too large for the cache would wait on every node.
template <class T>
void prefetch(const T& object) {
    constexpr std::size_t kCacheLine = 64;
    for (std::size_t offset = 0; offset < sizeof(T) + kCacheLine; offset += kCacheLine) {
        __builtin_prefetch(reinterpret_cast<const char*>(&object) + offset);
    }
}

}  // namespace engine
