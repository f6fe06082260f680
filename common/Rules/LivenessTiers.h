#pragma once

#include <algorithm>
#include <array>

/// The day's liveness points open six tiers of rewards, counted from 1. The screens draw them at different points, over
/// one mask of claimed tiers; the server accepts the lower of each pair, which the older screens never go below.
namespace salient::LivenessTiers {

inline constexpr int kCount = 6;
using Points = std::array<int, kCount>;
inline constexpr Points kOfTab{10, 20, 35, 50, 75, 100};
inline constexpr Points kOfPopup{5, 20, 40, 60, 80, 100};
/// The older screens know only the first four.
inline constexpr std::array kOfOlderScreens{25, 50, 75, 100};

constexpr int lowest(int tier) {
    return std::min(kOfTab[tier - 1], kOfPopup[tier - 1]);
}
constexpr int bit(int tier) {
    return 1 << (tier - 1);
}
constexpr bool isClaimed(int mask, int tier) {
    return (mask & bit(tier)) != 0;
}

}  // namespace salient::LivenessTiers
