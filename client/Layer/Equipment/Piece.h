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

/// A request about a piece of troop equipment, with what all of them say.
template <class Request>
Request requestAbout(const GoodsSnap& piece) {
    return {.slotNum = piece.slotNum,
            .equipTempID = piece.goodsTempID,
            .soldierID = piece.soldierID,
            .leaderID = Id{},
            .locationType = piece.locationType};
}

}  // namespace salient
