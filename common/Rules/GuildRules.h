#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "common/Data/Award.h"
#include "common/Protocol/Guild.h"

// What the guild's screens show and the server pays by the same arithmetic.
namespace salient {

/// A member's job, the `jobWeight` of its record. The lower, the more it allows.
enum class GuildJob { Leader = 1, ViceLeader = 2, Member = 3 };

inline constexpr int kDeputyPlaces = 2;
inline constexpr int kGuildFoundingPrice = 500;  ///< In diamonds.
/// The lowest player level that a guild asks of whoever joins lies between these.
inline constexpr int kLowestJoinLevel = 20;
inline constexpr int kHighestJoinLevel = 100;

/// The ways to worship a member: what each gives the worshipper, what it costs and what it earns the other.
struct Worship {
    int stamina;
    Award price;
    int coinsEarned;
};
inline constexpr Worship kWorships[] = {{20, {Constant::TYPETAB::MONEY, 2, 0}, 2'000},
                                        {40, {Constant::TYPETAB::MONEY, 2, 50'000}, 5'000},
                                        {150, {Constant::TYPETAB::GOOLD, 1, 150}, 20'000}};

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

/// The coins that a mercenary costs for one battle.
inline std::int64_t hirePrice(const EmploySnap& mercenary) {
    return mercenary.isPaid ? 0 : mercenary.fightValue * std::int64_t{2} + 2000;
}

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
