#pragma once

#include <string>
#include <vector>

#include "common/Data/Award.h"

namespace salient {

/// What the supply station knows of one pool of card draws.
struct DrawPool {
    static constexpr int kCoins = 1;
    static constexpr int kDiamonds = 2;
    static constexpr int kElite = 3;

    /// An amount and the picture of its currency.
    struct Price {
        std::string amount;
        std::string icon;
    };

    explicit DrawPool(int type);

    /// Whether the next single draw costs nothing.
    bool isFree() const;
    /// Whether cups pay for single draws, once none is free.
    bool takesCups() const;
    /// The paid prices.
    Price priceOfOne() const;
    Price priceOfTen() const { return {std::to_string(threeCost), costSpriteName}; }

    int type;  ///< The `cardType`.
    int oneCost;
    int threeCost;  ///< Of ten draws.
    std::string costSpriteName;

    int time = 1;      ///< Seconds until the next free draw. It goes on falling below 0; the third pool's stands still.
    int freeTime = 0;  ///< The first pool's free draws left today.
    std::vector<Award> hotCard;  ///< The third pool's featured troops.
};

}  // namespace salient
