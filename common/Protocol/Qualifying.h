#pragma once

#include "common/Protocol/Basepack.h"
#include "common/Protocol/BattleRecord.h"
#include "common/Protocol/Formation.h"

namespace salient {

/// Few enough fights for a percentage.
using FightCount = UpTo<10'000'000>;

/// A player in the arena.
struct QualifyingSnap {
    Id playerID;
    std::string name;
    int sex = 0;
    int level = 0;
    int fight = 0;
    int rank = 0;
    FightCount winNumber;
    FightCount totalNumber;
    std::string headIcon;
    FIELDS(playerID, name, sex, level, fight, rank, winNumber, totalNumber, headIcon)
};

/// A line of the arena log.
struct QualifyingLogSnap {
    Id tQualifyinglogID;
    std::string nickName;
    std::string rivalName;
    int flag = 0;                 ///< 1 when the other player is rivalName, else he is nickName.
    int type = 0;                 ///< 1 when the player won.
    int rankChange = 0;           ///< 1 up, 2 down.
    int rangeNumber = 0;          ///< By how many places.
    std::int64_t createTime = 0;  ///< Milliseconds since the epoch.
    Id cameraID;
    FIELDS(tQualifyinglogID, nickName, rivalName, flag, type, rankChange, rangeNumber, createTime, cameraID)
};

/// Asks for the state of the arena and the opponents on offer.
struct GetQualifyingRequest : Basepack {
    static constexpr PackType kType{0x0A131001};

    struct Reply : ReplyRecord {
        int rank = 0;
        int fight = 0;
        int leftTimes = 0;
        int totalTimes = 0;
        int cdTime = 0;  ///< Seconds.
        std::vector<QualifyingSnap> qualifyingSnapList;
        FIELDS(rank, fight, leftTimes, totalTimes, cdTime, qualifyingSnapList)
    };
};

/// Asks for the arena log.
struct LookQualifyingLogRequest : Basepack {
    static constexpr PackType kType{0x0A131002};

    struct Reply : ReplyRecord {
        std::vector<QualifyingLogSnap> qualifyingLogSnapList;
        std::int64_t currentTime = 0;  ///< Milliseconds since the epoch.
        FIELDS(qualifyingLogSnapList, currentTime)
    };
};

/// Asks for the arena's top ten.
struct QualifyingTenRankRequest : Basepack {
    static constexpr PackType kType{0x0A131004};

    struct Reply : ReplyRecord {
        std::vector<QualifyingSnap> qualifyingSnapList;
        FIELDS(qualifyingSnapList)
    };
};

/// Challenges an opponent.
struct QualifyingBattleRequest : Basepack {
    static constexpr PackType kType{0x0A131005};
    std::optional<Id> challengedID;
    FIELDS(challengedID)

    struct Reply : ReplyRecord {
        std::optional<VObj> vobj;  ///< Absent when refused.
        bool isWin = false;
        std::string history;  ///< Four numbers joined by ",".
        FIELDS(vobj, isWin, history)
    };
};

/// Asks for another player's line-up.
struct LookFormationRequest : Basepack {
    static constexpr PackType kType{0x0A131007};
    /// The `fucID` with which `roleID` is a player's id.
    static constexpr Byte kByPlayerId = 1;
    /// The `fucID` with which it is a place in the list of a robbery.
    static constexpr Byte kByRobberyPlace = 2;
    std::optional<Id> roleID;        ///< The player or, for a robbery, his place in the list from 1.
    std::optional<Byte> fucID;       ///< 1 arena and rankings, 2 resource robbery.
    std::optional<std::string> ext;  ///< The template of the fragment robbed for.
    FIELDS(roleID, fucID, ext)

    struct Reply : ReplyRecord {
        std::vector<FormationGridSnap> formationGridSnaps;
        Id otherPlayerID;
        std::string leaderName;
        int level = 0;
        int jieDuan = 0;
        int leaderID = 0;  ///< The commander's template.
        int camp = 0;
        FIELDS(formationGridSnaps, otherPlayerID, leaderName, level, jieDuan, leaderID, camp)
    };
};

/// Asks for the battle behind a line of the log.
struct LookCameraRequest : Basepack {
    static constexpr PackType kType{0x0A131008};
    std::optional<Id> cameraID;
    FIELDS(cameraID)

    struct Reply : ReplyRecord {
        std::optional<VObj> vobj;
        FIELDS(vobj)
    };
};

}  // namespace salient
