#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// Where an item is kept.
enum class Location {
    None = 0,
    Soldier = 1,  ///< Worn by a troop card.
    Leader = 2,   ///< Worn by a commander.
    Bag = 3,
    Fragment = 4,  ///< Among the fragments of commander equipment.
};

/// An item.
struct GoodsSnap {
    Id soldierID;
    Id leaderID;
    int goodsTempID = 0;
    int slotNum = 0;  ///< The bag slot, or the body part of worn equipment.
    int goodsCount = 0;
    Location locationType{};
    int level = 0;
    std::string dyProperty;  ///< The star and the extra properties of equipment.
    int goodsType = 0;
    int equipExp = 0;
    int occupationLimit = 0;  ///< The wearer's occupation, 16 for a commander.
    FIELDS(soldierID, leaderID, goodsTempID, slotNum, goodsCount, locationType, level, dyProperty, goodsType, equipExp,
           occupationLimit)
};

/// A place for an item. It holds nothing when the count is 0 or the item is absent.
struct BagGoodsSnap {
    int slotIndex = 0;
    Location locationType{};
    int count = 0;
    std::optional<GoodsSnap> snap;
    Id leaderID;
    Id soldierID;
    FIELDS(slotIndex, locationType, count, snap, leaderID, soldierID)
};

/// Something the player received.
struct AwardSnap {
    int type = 0;
    int id = 0;
    int number = 0;
    FIELDS(type, id, number)
};

}  // namespace salient
