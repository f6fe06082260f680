#pragma once

#include "common/Protocol/Basepack.h"
#include "common/Protocol/GuanKa.h"

namespace salient {

/// A line of the robbery log.
struct DuoBaoLogSnap {
    std::string content;          ///< "1" (robbed) or "2" (was robbed), the other player and the item, joined by "#".
    std::int64_t createTime = 0;  ///< Milliseconds since the epoch.
    FIELDS(content, createTime)
};

/// Robs one of the listed opponents.
struct BattleRequest : Deal {
    static constexpr PackType kType{0x0A147001};
    std::optional<int> splitTempID;
    std::optional<Byte> index;  ///< His place in the list, from 0.
    FIELDS(splitTempID, index)

    struct Reply : ReplyRecord {
        std::optional<VObj> vobj;  ///< Absent when refused.
        std::vector<GuanKaRandomSnap> guanKaRandomSnapList;
        int splitTempID = 0;  ///< The fragment won, 0 for none.
        FIELDS(vobj, guanKaRandomSnapList, splitTempID)
    };
};

/// Lists five opponents who hold a fragment.
struct ChangeEsRequest : Basepack {
    static constexpr PackType kType{0x0A147002};
    std::optional<int> splitTempID;
    FIELDS(splitTempID)

    struct Reply : ReplyRecord {
        std::vector<PlayerVsSnap> playerVsSnapList;
        FIELDS(playerVsSnapList)
    };
};

/// Asks for or buys truce time.
struct FbcRequest : Deal {
    static constexpr PackType kType{0x0A147003};
    std::optional<Byte> isGold;  ///< -1 only asks, 0 uses an item, 1 pays diamonds.
    FIELDS(isGold)

    struct Reply : ReplyRecord {
        int isSuc = 0;
        int remainSec = 0;
        FIELDS(isSuc, remainSec)
    };
};

/// Asks for the robbery log.
struct ViewDuoBaoLogRequest : Basepack {
    static constexpr PackType kType{0x0A147005};

    struct Reply : ReplyRecord {
        std::vector<DuoBaoLogSnap> duoBaoLogSnaps;
        FIELDS(duoBaoLogSnaps)
    };
};

/// Asks for the vitality or its price, or buys ten points.
struct BuyLivePointRequest : Deal {
    static constexpr PackType kType{0x0A147006};
    std::optional<Byte> cat;  ///< 1 asks for the vitality, 2 buys, 3 asks for the price.
    FIELDS(cat)

    struct Reply : ReplyRecord {
        int curLivePoint = 0;  ///< The vitality, or the price in diamonds.
        FIELDS(curLivePoint)
    };
};

/// Opens resource robbery.
struct DuoBaoOpenRequest : Basepack {
    static constexpr PackType kType{0x0A147007};

    struct Reply : ReplyRecord {
        int isSuc = 0;
        FIELDS(isSuc)
    };
};

}  // namespace salient
