#pragma once

#include <span>

#include "common/Data/PropertyAddition.h"
#include "common/Data/Row.h"
#include "common/Protocol/GoodsRecords.h"

/// What commanders wear: the attributes that it gives, and how a piece grows by devouring its like.
namespace salient::CommanderEquipment {

inline constexpr int kMaxLevel = 10;
/// The most pieces that one level-up devours.
inline constexpr int kMaxFodder = 4;

/// The `zhiHuiGuanEquipLevelTemp` row of a piece at a level; null if there is none.
const Row* levelRow(int equipTempID, int level);

/// The flat amounts that a commander's pieces add to every troop while he is in use: their own stats, the attribute
/// that a piece gives to its favourite commander alone, and those unlocked by its level.
MainStats bonusOf(std::span<const BagGoodsSnap> worn, int leaderTempID);

/// Whether both are equipment for the same place of the same wearer, so that one can devour the other.
bool isAlike(int equipTempID, int otherTempID);

/// A piece after a meal.
struct Growth {
    int level = 0;
    int exp = 0;     ///< Within the level.
    int gained = 0;  ///< The experience that the fodder gives in all,
    int price = 0;   ///< and the coins that it costs.
};
/// What `piece` would become by devouring `fodder`.
Growth devour(const GoodsSnap& piece, std::span<const GoodsSnap> fodder);

}  // namespace salient::CommanderEquipment
