#pragma once

#include "common/Protocol/Basepack.h"
#include "common/Protocol/GoodsRecords.h"
#include "common/Protocol/Skill.h"

namespace salient {

/// What a SoldierChangeNotify does with a card.
enum class CardStatus {
    None = 0,
    Added = 1,
    Replaced = 2,
    Removed = 3,
    ValuesChanged = 4,  ///< Hit points, skills and equipment stay as they were.
};

/// A troop card.
struct SoldierSnap {
    Id soldierID;
    int tempID = 0;
    int level = 0;
    int exp = 0;
    int expOfUpgrade = 0;  ///< Experience needed for the next level.
    int soldierCount = 0;
    int jieDuan = 0;  ///< Advance stage, 1 to 7.
    int star = 0;     ///< 1 to 7.
    int fightValue = 0;
    int hpMax = 0;
    std::vector<SkillSnap> skillSnapList;
    std::vector<BagGoodsSnap> soldierEquipslotList;  ///< The equipment worn; slotIndex is the body part.
    CardStatus cardStatus{};
    FIELDS(soldierID, tempID, level, exp, expOfUpgrade, soldierCount, jieDuan, star, fightValue, hpMax, skillSnapList,
           soldierEquipslotList, cardStatus)
};

/// Advances a card.
struct RunJinJieRequest : Deal {
    static constexpr PackType kType{0x0A120002};
    std::optional<Id> soldierID;
    FIELDS(soldierID)

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        FIELDS(isSuccess)
    };
};

/// Levels a card by devouring others.
struct RunLevelUpRequest : Deal {
    static constexpr PackType kType{0x0A120003};
    std::optional<Id> soldierID;
    std::vector<Id> soldierIDs;
    FIELDS(soldierID, soldierIDs)
};

/// Sells cards.
struct SaleSoldierRequest : Deal {
    static constexpr PackType kType{0x0A120004};
    std::vector<Id> soldierIDs;
    FIELDS(soldierIDs)
};

/// Recruits a card from its fragments.
struct ProSoldierRequest : Deal {
    static constexpr PackType kType{0x0A120005};
    std::optional<bool> isAll;
    std::optional<int> soldierTempID;
    FIELDS(isAll, soldierTempID)
};

/// Passes experience between two cards.
struct ExpInherRequest : Deal {
    static constexpr PackType kType{0x0A120006};
    std::optional<Id> soldierID;
    std::vector<Id> soldierIDs;  ///< The other card, alone.
    std::optional<int> inherType;
    FIELDS(soldierID, soldierIDs, inherType)
};

/// Somebody else's card.
struct SoldierReply : ReplyRecord {
    std::optional<SoldierSnap> snap;
    FIELDS(snap)
};

/// Asks for a card of another player.
struct SeeSoldierDetailRequest : Basepack {
    static constexpr PackType kType{0x0A120007};
    std::optional<Id> berID;  ///< The owner.
    std::optional<Id> soldierID;
    FIELDS(berID, soldierID)

    using Reply = SoldierReply;
};

/// Raises the star of a card.
struct UpStarRequest : Deal {
    static constexpr PackType kType{0x0A120008};
    std::optional<Id> soldierID;
    FIELDS(soldierID)

    struct Reply : ReplyRecord {
        int isSuc = 0;
        FIELDS(isSuc)
    };
};

/// Cards were added, changed or removed; each says which in its cardStatus.
struct SoldierChangeNotify : PushRecord {
    static constexpr PackType kType{0x0C120001};
    std::vector<SoldierSnap> soldierSnapList;
    FIELDS(soldierSnapList)
};

/// Cards are gone.
struct SoldierRemoveNotify : PushRecord {
    static constexpr PackType kType{0x0C120002};
    int type = 0;  ///< 1 takes them off the line-up too, 3 does not.
    std::vector<Id> soldierIDs;
    FIELDS(type, soldierIDs)
};

}  // namespace salient
