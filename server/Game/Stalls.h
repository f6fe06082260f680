#pragma once

#include <vector>

#include "common/Protocol/Codec.h"
#include "server/Game/Moments.h"

namespace salient::server {

/// What one shop has for one player.
struct Stall {
    std::vector<int> goods;    ///< Rows of `MallTemp`, in their order on the shelves.
    std::vector<int> soldOut;  ///< Those of them that he has bought.
    Occasions renewals;        ///< The hours of renewal that have brought new goods.
    int refreshesToday = 0;    ///< Those that he has paid for.
    FIELDS(goods, soldOut, renewals, refreshesToday)
};

struct Stalls {
    static constexpr std::string_view kKey = "stalls";
    Stall dealer;
    Stall market;
    int visited = 0;  ///< The shop that the player is in, or 0.
    FIELDS(dealer, market, visited)
};

}  // namespace salient::server
