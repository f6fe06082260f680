#pragma once

#include "common/Protocol/Basepack.h"
#include "common/Protocol/GoodsRecords.h"
#include "common/Protocol/Skill.h"

namespace salient {

/// A commander the player owns.
struct LeaderSnap {
    Id leaderID;
    int tempID = 0;
    int jieDuan = 0;     ///< Military rank.
    int isUse = 0;       ///< 1 for the commander in use.
    int skillPoint = 0;  ///< Unspent.
    std::vector<SkillSnap> skillSnapList;
    std::vector<BagGoodsSnap> leaderEquipslotList;
    int level = 0;
    int exp = 0;
    FIELDS(leaderID, tempID, jieDuan, isUse, skillPoint, skillSnapList, leaderEquipslotList, level, exp)
};

/// Unlocks a commander with his fragments.
struct DuiHuanLeaderRequest : Deal {
    static constexpr PackType kType{0x0A123001};
    std::optional<int> tempID;
    FIELDS(tempID)

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        FIELDS(isSuccess)
    };
};

/// Chooses the commander in use.
struct ExchangeLeaderRequest : Basepack {
    static constexpr PackType kType{0x0A123002};
    std::optional<Id> leaderID;
    FIELDS(leaderID)

    struct Reply : ReplyRecord {
        std::optional<Id> leaderID;  ///< Present when he was chosen.
        FIELDS(leaderID)
    };
};

/// Promotes a commander.
struct PingZhiUpLeaderRequest : Deal {
    static constexpr PackType kType{0x0A123004};
    std::optional<Id> leaderID;
    FIELDS(leaderID)

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        std::optional<Id> leaderID;
        FIELDS(isSuccess, leaderID)
    };
};

/// Replaces the commander that was drawn for a new role.
struct ChooseLeaderRequest : Basepack {
    static constexpr PackType kType{0x0A123005};
    std::optional<std::string> accountID;
    std::optional<int> zoneID;
    std::optional<int> leaderTempID;
    FIELDS(accountID, zoneID, leaderTempID)
};

/// Chooses the skill a commander uses.
struct ChooseLeaderSkillRequest : Basepack {
    static constexpr PackType kType{0x0A123006};
    std::optional<Id> leaderID;
    std::optional<Id> skillID;
    FIELDS(leaderID, skillID)
};

/// Commanders were gained or changed.
struct LeaderChangeNotify : PushRecord {
    static constexpr PackType kType{0x0C123001};
    std::vector<LeaderSnap> leaderSnaps;
    FIELDS(leaderSnaps)
};

}  // namespace salient
