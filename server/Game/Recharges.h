#pragma once

#include <cstdint>

#include "common/Protocol/Basepack.h"

namespace salient::server {

/// The player has paid, and has what he paid for. Announced for the features that reward it.
struct Recharged {
    int shopID;
    int gold;  ///< What counts towards totals: the offer's own diamonds, without any extra.
};

struct MonthCard {
    static constexpr std::string_view kKey = "monthCard";
    std::int64_t until = 0;  ///< Seconds since the epoch.
    FIELDS(until)
};

}  // namespace salient::server
