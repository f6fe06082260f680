#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "common/Protocol/Codec.h"

// The wall clock may be ahead for a while, and then be set right. What was kept from that time must not bind the
// player.
namespace salient::server {

/// What is left of a wait at `now`, in the unit of all three. An `end` that lies farther ahead than the wait is long
/// comes from a clock that was ahead, and is brought back.
std::int64_t waitLeft(std::int64_t& end, std::int64_t now, std::int64_t length);

/// What keeps coming round, such as the days or the renewals of a shop, by its number or its moment. Each comes once,
/// however the clock is moved.
struct Occasions {
    std::vector<std::int64_t> past;  ///< The latest of them, rising. Those before the first are over.
    FIELDS(past)

    /// Lets one come, and returns the one before it, or 0. Nothing if it has come already.
    std::optional<std::int64_t> begin(std::int64_t occasion);
};

}  // namespace salient::server
