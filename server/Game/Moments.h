#pragma once

#include <cstdint>
#include <vector>

#include "common/Protocol/Codec.h"

// The wall clock may be ahead or behind for a while, and then be set right. When it contradicts what was kept, nobody
// can know which of the two is wrong: neither binds the player, and neither is forgotten.
namespace salient::server {

/// What is left of a wait at `now`, in the unit of all three. An `end` that lies farther ahead than the wait is long
/// comes from a clock that was ahead, and is brought back.
std::int64_t waitLeft(std::int64_t& end, std::int64_t now, std::int64_t length);

/// Keeps when something began, in milliseconds. If that lies ahead of the clock it has begun now. If it lies more than
/// a day ahead, `later` holds what it was before until the clock reaches it: several, the next one last, if the clock
/// has been set back more than once.
void keepBegun(std::int64_t& beginning, std::vector<std::int64_t>& later, std::int64_t now);

/// What keeps coming round, such as the days or the renewals of a shop, by its number or its moment. Each comes once,
/// however the clock is moved.
struct Occasions {
    std::vector<std::int64_t> past;  ///< The last of them, in the order in which they came.
    FIELDS(past)

    /// Lets one come. False if it has come already.
    bool begin(std::int64_t occasion);
    /// The latest that has come and lies before it, or itself if there is none.
    std::int64_t before(std::int64_t occasion) const;
};

}  // namespace salient::server
