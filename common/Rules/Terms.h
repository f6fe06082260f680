#pragma once

#include <array>

// The terms of play that are in no table: the server keeps to them, and the screens tell them beforehand.
namespace salient::Terms {

/// The local hours at which a shop gets new goods, in their order.
inline constexpr std::array kDealerHours{12, 18, 21};
inline constexpr std::array kBlackMarketHours{21};
inline constexpr int kBlackMarketVip = 9;

/// The VIP level that opens the elite draws.
inline constexpr int kEliteDrawVip = 8;

/// The meals at which a game of tapping brings stamina, by the local hour: lunch, supper and breakfast.
struct Meal {
    int from;
    int to;
};
inline constexpr std::array kMeals{Meal{12, 14}, Meal{18, 20}, Meal{8, 10}};

/// Vigour for robberies is bought by so many points.
inline constexpr int kLivePointsAtOnce = 10;

inline constexpr int kRacesPerDay = 5;
inline constexpr int kEndlessRunsPerDay = 3;

/// The most purchases of coins in one request, for players with a VIP level.
inline constexpr int kCoinPurchasesAtOnce = 5;

/// The older warehouse sells its places by the ten.
inline constexpr int kBagPlacesAtOnce = 10;
inline constexpr int kBagPlacesPrice = 30;  ///< In diamonds.

}  // namespace salient::Terms
