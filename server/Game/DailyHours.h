#pragma once

#include <cstdint>
#include <span>

namespace salient::server {

/// The last moment at which it was one of these hours of the day, in seconds since the epoch. The hours rise.
std::int64_t lastTimeAt(std::span<const int> hours);

}  // namespace salient::server
