#pragma once

#include <optional>

#include "common/Protocol/GoodsRecords.h"

namespace salient {

/// Where an item lies: what stays the same while its level and its template change.
struct Whereabouts {
    Location location{};
    int slot = 0;  ///< Of the bag, or the body part.
    Id soldierID{};
    Id leaderID{};

    bool operator==(const Whereabouts&) const = default;
};

Whereabouts whereaboutsOf(const GoodsSnap& item);
/// What lies there now; nothing in an empty place.
std::optional<GoodsSnap> itemAt(const Whereabouts& place);

}  // namespace salient
