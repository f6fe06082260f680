#pragma once

#include "common/Protocol/Basepack.h"
#include "common/Protocol/BattleRecord.h"

namespace salient {

/// Who stands at the start of a battlefield race.
struct BgRacerSnap {
    std::string name;
    int fight = 0;
    FIELDS(name, fight)
};

/// One side's race. The lists hold one entry per boss.
struct BgSnap {
    Id playerID;
    int fakePlayerID = 0;
    std::string name;
    int level = 0;
    int fight = 0;
    std::vector<VObj> videos;
    std::vector<int> battleResults;  ///< 1 for a boss beaten.
    std::vector<int> bossTimeMss;    ///< Milliseconds taken.
    FIELDS(playerID, fakePlayerID, name, level, fight, videos, battleResults, bossTimeMss)
};

/// Starts a battlefield race.
struct EnterBgRequest : Basepack {
    static constexpr PackType kType{0x0A142001};
    std::optional<int> bgTempID;
    std::optional<Id> employID;   ///< The mercenary hired, or none.
    std::optional<int> position;  ///< His slot, or 0.
    FIELDS(bgTempID, employID, position)

    struct Reply : ReplyRecord {
        std::optional<BgSnap> a;  ///< The player.
        std::optional<BgSnap> b;  ///< The opponent.
        std::vector<int> ids;     ///< The goods won.
        std::vector<int> counts;
        bool isWin = false;
        FIELDS(a, b, ids, counts, isWin)
    };
};

/// Closes a finished race.
struct FinishBgRequest : Basepack {
    static constexpr PackType kType{0x0A142002};
    std::optional<int> bgTempID;
    FIELDS(bgTempID)
};

/// Matches an opponent on a field.
struct GetVsRequest : Basepack {
    static constexpr PackType kType{0x0A142003};
    std::optional<int> bgTempID;
    FIELDS(bgTempID)

    struct Reply : ReplyRecord {
        std::optional<BgRacerSnap> vs;
        FIELDS(vs)
    };
};

/// Asks for the state of a field.
struct OpenBgRequest : Basepack {
    static constexpr PackType kType{0x0A142004};
    std::optional<int> bgTempID;
    FIELDS(bgTempID)

    struct Reply : ReplyRecord {
        std::optional<BgRacerSnap> self;
        std::optional<BgRacerSnap> vs;
        FIELDS(self, vs)
    };
};

/// Buys the day's races again.
struct BgResetTimesRequest : Deal {
    static constexpr PackType kType{0x0A142005};

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// Asks how many races are left today.
struct BgTimesRequest : Basepack {
    static constexpr PackType kType{0x0A142006};

    struct Reply : ReplyRecord {
        int remainTimes = 0;
        FIELDS(remainTimes)
    };
};

}  // namespace salient
