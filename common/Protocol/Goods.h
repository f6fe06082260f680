#pragma once

#include "common/Protocol/Basepack.h"
#include "common/Protocol/GoodsRecords.h"

namespace salient {

/// Uses an item, perhaps on a card or a commander.
struct UseGoodsRequest : Basepack {
    static constexpr PackType kType{0x0A129001};
    /// The `slotNum` that names the item by its template alone.
    static constexpr int kAnySlot = -1;
    std::optional<int> slotNum;
    std::optional<int> goodsTempID;
    std::optional<Id> soldierID;
    std::optional<Id> leaderID;
    std::optional<int> number;
    FIELDS(slotNum, goodsTempID, soldierID, leaderID, number)

    struct Reply : ReplyRecord {
        std::vector<AwardSnap> awardSnapList;
        FIELDS(awardSnapList)
    };
};

/// Opens more bag slots for diamonds.
struct ActiveSlotNumRequest : Deal {
    static constexpr PackType kType{0x0A129002};
    std::optional<int> slotCount;
    FIELDS(slotCount)

    struct Reply : ReplyRecord {
        int activeSlotNumArr = 0;  ///< The new size of the bag.
        FIELDS(activeSlotNumArr)
    };
};

/// Draws the extra properties of equipment anew.
struct EquipMagicRequest : Deal {
    static constexpr PackType kType{0x0A129004};
    std::optional<int> slotNum;
    std::optional<int> equipTempID;
    std::optional<Id> soldierID;
    std::optional<Id> leaderID;
    std::optional<Location> locationType;
    std::vector<int> locks;  ///< The codes of at most three properties to keep.
    FIELDS(slotNum, equipTempID, soldierID, leaderID, locationType, locks)

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// The outcome of an equipment level-up.
struct EquipLevelReply : ReplyRecord {
    int result = 0;  ///< The levels gained, more than 1 on a critical step; -1 when refused.
    FIELDS(result)
};

/// Raises equipment by one step.
struct EquipStrengthRequest : Deal {
    static constexpr PackType kType{0x0A129005};
    std::optional<int> slotNum;
    std::optional<int> equipTempID;
    std::optional<Id> soldierID;
    std::optional<Id> leaderID;
    std::optional<Location> locationType;
    FIELDS(slotNum, equipTempID, soldierID, leaderID, locationType)

    using Reply = EquipLevelReply;
};

/// Raises the star of equipment.
struct EquipUpStarRequest : Deal {
    static constexpr PackType kType{0x0A129006};
    std::optional<int> slotNum;
    std::optional<int> equipTempID;
    std::optional<Byte> consumeType;  ///< 1 the normal material, 2 the premium one.
    std::optional<Id> soldierID;
    std::optional<Id> leaderID;
    std::optional<Location> locationType;
    FIELDS(slotNum, equipTempID, consumeType, soldierID, leaderID, locationType)

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// Composes equipment from its recipe.
struct ProductEquipRequest : Deal {
    static constexpr PackType kType{0x0A129008};
    std::optional<int> equipTempID;
    FIELDS(equipTempID)

    struct Reply : ReplyRecord {
        int result = 0;  ///< 1 composed, 2 failed.
        FIELDS(result)
    };
};

/// Sells items.
struct SaleGoodsRequest : Deal {
    static constexpr PackType kType{0x0A129009};
    std::optional<int> slotNum;
    std::optional<int> goodsTempID;
    std::optional<int> saleCount;
    std::optional<Id> soldierID;
    std::optional<Id> leaderID;
    std::optional<Location> locationType;
    FIELDS(slotNum, goodsTempID, saleCount, soldierID, leaderID, locationType)
};

/// Takes equipment off a card or a commander.
struct TakeOffEquipRequest : Basepack {
    static constexpr PackType kType{0x0A129010};
    std::optional<int> slotNum;  ///< The body part.
    std::optional<int> equipTempID;
    std::optional<Id> soldierID;
    std::optional<Id> leaderID;
    std::optional<Location> locationType;
    FIELDS(slotNum, equipTempID, soldierID, leaderID, locationType)
};

/// Puts equipment on a card or a commander.
struct TakeOnEquipRequest : Basepack {
    static constexpr PackType kType{0x0A129011};
    std::optional<int> slotNum;  ///< Where the item is now.
    std::optional<int> equipTempID;
    std::optional<Id> soldierID;  ///< The new wearer, or none.
    std::optional<Id> leaderID;
    std::optional<Location> locationType;
    std::optional<Id> tagID;  ///< Who wears it now; none when it lies in the bag.
    FIELDS(slotNum, equipTempID, soldierID, leaderID, locationType, tagID)
};

/// Tells the server that a bag screen opened.
struct OpenBagRequest : Basepack {
    static constexpr PackType kType{0x0A129012};
};

/// Advances equipment.
struct EquipJinJieRequest : Deal {
    static constexpr PackType kType{0x0A129013};
    std::optional<int> slotNum;
    std::optional<int> equipTempID;
    std::optional<Id> soldierID;
    std::optional<Id> leaderID;
    std::optional<Location> locationType;
    FIELDS(slotNum, equipTempID, soldierID, leaderID, locationType)

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// Raises equipment as far as it goes; a OneKeyLvUpNotify follows the reply.
struct OneKeyUpRequest : Deal {
    static constexpr PackType kType{0x0A129014};
    std::optional<int> slotNum;
    std::optional<int> equipTempID;
    std::optional<Id> soldierID;
    std::optional<Id> leaderID;
    std::optional<Location> locationType;
    FIELDS(slotNum, equipTempID, soldierID, leaderID, locationType)

    using Reply = EquipLevelReply;
};

/// Sells everything in the bag that is only meant for sale.
struct QuickSaleRequest : Deal {
    static constexpr PackType kType{0x0A129016};

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// Feeds items to a commander's equipment.
struct LeaderEquipDevourRequest : Deal {
    static constexpr PackType kType{0x0A129017};
    std::optional<Id> leaderID;
    std::optional<int> slotNum;  ///< The body part.
    std::optional<int> equipTempID;
    std::vector<int> slotNums;   ///< The bag slots of the items fed.
    std::vector<int> devourIDs;  ///< Their templates.
    FIELDS(leaderID, slotNum, equipTempID, slotNums, devourIDs)

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// Item places changed.
struct BagChangeNotify : PushRecord {
    static constexpr PackType kType{0x0C129001};
    bool isReset = false;  ///< The list is the whole bag.
    std::vector<BagGoodsSnap> bagGoodsSnapList;
    FIELDS(isReset, bagGoodsSnapList)
};

/// An item was used.
struct UseGoodsNotify : PushRecord {
    static constexpr PackType kType{0x0C129003};
};

/// One step of a one-key level-up.
struct EquipCritSnap {
    int level = 0;  ///< Before the step.
    int crit = 0;   ///< The levels it adds.
    FIELDS(level, crit)
};

/// The steps of a one-key level-up.
struct OneKeyLvUpNotify : PushRecord {
    static constexpr PackType kType{0x0C129005};
    std::vector<EquipCritSnap> equipCritSnaps;
    FIELDS(equipCritSnaps)
};

}  // namespace salient
