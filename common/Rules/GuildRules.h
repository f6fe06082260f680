#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "common/Data/Award.h"

// What the guild's screens show and the server pays by the same arithmetic.
namespace salient {

/// One tier of a guild boss's rewards, by a member's share of the damage in hundredths of a per cent.
struct DamageTier {
    int lo = 0;
    int hi = 0;
    std::vector<Award> awards;

    bool holds(int share) const { return lo < share && share <= hi; }
};

/// Reads "lo-hi#type,id,count#...|lo-hi#...".
std::vector<DamageTier> damageTiers(std::string_view reward);

/// `part` of `whole` in hundredths of a per cent, rounded down.
constexpr int shareOf(std::int64_t part, std::int64_t whole) {
    return whole > 0 ? static_cast<int>(part * 10'000 / whole) : 0;
}
/// Such a share as the screens show it: 1234 is "12.34", 1200 is "12".
std::string shareText(int hundredths);

/// What a card posted as a mercenary has earned: 5 coins a minute for standing guard, and 70 % of its hires.
struct MercenaryIncome {
    std::int64_t elapsedMs = 0;
    std::int64_t reward = 0;

    constexpr std::int64_t guard() const { return elapsedMs * 5 / 60'000; }
    constexpr std::int64_t hires() const { return reward * 7 / 10; }
    /// The two together, rounded down once.
    constexpr std::int64_t total() const { return (elapsedMs * 5 + reward * 42'000) / 60'000; }
};

}  // namespace salient
