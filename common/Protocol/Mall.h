#pragma once

#include "common/Protocol/Basepack.h"
#include "common/Protocol/GoodsRecords.h"

namespace salient {

/// Draws one card.
struct ExtractCardRequest : Deal {
    static constexpr PackType kType{0x0A118001};
    std::optional<int> cardType;  ///< The pool, 1 to 3.
    FIELDS(cardType)

    struct Reply : ReplyRecord {
        int result = 0;
        std::string tempID;                   ///< What was drawn, as one award entry.
        std::vector<AwardSnap> soilderSnaps;  ///< What drawn entries of the same id turned into.
        int totalPoint = 0;                   ///< Only the older reveal reads the points
        std::vector<AwardSnap> snaps;         ///< and the reward that they lead to.
        FIELDS(result, tempID, soilderSnaps, totalPoint, snaps)
    };
};

/// Draws ten cards.
struct TenExtractCardRequest : Deal {
    static constexpr PackType kType{0x0A118002};
    std::optional<int> cardType;
    FIELDS(cardType)

    struct Reply : ReplyRecord {
        int result = 0;
        std::vector<std::string> tempIDs;
        std::vector<AwardSnap> soilderSnaps;
        int totalPoint = 0;
        std::vector<AwardSnap> snaps;
        FIELDS(result, tempIDs, soilderSnaps, totalPoint, snaps)
    };
};

/// Buys a row of the arms dealer or the black market.
struct MallBuyItemRequest : Deal {
    static constexpr PackType kType{0x0A118003};
    std::optional<int> mallID;
    std::optional<int> number;
    FIELDS(mallID, number)
};

/// Asks for the free draws.
struct GetExtractCardRequest : Basepack {
    static constexpr PackType kType{0x0A118004};

    struct Reply : ReplyRecord {
        std::vector<int> leftTimes;        ///< Seconds until the next free draw, by pool.
        int freeTime = 0;                  ///< Free draws of the first pool left today.
        std::vector<std::string> hotCard;  ///< The featured cards of the third pool, as award entries.
        int totalTime = 0;                 ///< Free draws of the first pool per day.
        FIELDS(leftTimes, freeTime, hotCard, totalTime)
    };
};

/// Buys from the prestige shop.
struct ShopBuyItemRequest : Deal {
    static constexpr PackType kType{0x0A118005};
    std::optional<int> shopID;
    std::optional<int> number;
    FIELDS(shopID, number)
};

/// The goods of a shop.
struct MallListReply : ReplyRecord {
    std::vector<int> mallIDs;    ///< The rows on sale, in order.
    std::vector<int> mallIDStr;  ///< Those that are sold out.
    int nextCost = 0;            ///< The paid refreshes made so far.
    FIELDS(mallIDs, mallIDStr, nextCost)
};

/// Asks for the goods of a shop.
struct MallListRequest : Basepack {
    static constexpr PackType kType{0x0A118006};
    std::optional<int> type;  ///< 1 arms dealer, 2 black market.
    FIELDS(type)

    using Reply = MallListReply;
};

/// Refreshes the goods of a shop for diamonds.
struct ResetMallRequest : Deal {
    static constexpr PackType kType{0x0A118007};
    std::optional<int> type;
    FIELDS(type)

    using Reply = MallListReply;
};

/// Tells the server that the shop was closed.
struct LeftMallRequest : Basepack {
    static constexpr PackType kType{0x0A118009};
};

/// Buys access to the black market.
struct UnLockBlackRequest : Deal {
    static constexpr PackType kType{0x0A118010};

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        FIELDS(isSuccess)
    };
};

/// The countdowns of the free draws were set anew.
struct DepotTimeResetNotify : PushRecord {
    static constexpr PackType kType{0x0C118004};
    std::vector<int> leftTimes;
    FIELDS(leftTimes)
};

/// A shop has new goods.
struct MallRefreshNotify : PushRecord {
    static constexpr PackType kType{0x0C118005};
    int type = 0;
    std::vector<int> mallIDs;
    std::vector<int> mallIDStr;
    FIELDS(type, mallIDs, mallIDStr)
};

}  // namespace salient
