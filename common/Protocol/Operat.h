#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// A day of the cumulative-recharge event.
struct ChargeSnap {
    int tempID = 0;
    std::string time;
    std::string reward;  ///< An award string.
    int isRec = 0;       ///< 1 needs a recharge, 2 may be claimed, 3 claimed.
    FIELDS(tempID, time, reward, isRec)
};

/// Claims today's diamonds of the month card.
struct MonthCardRewardRequest : Deal {
    static constexpr PackType kType{0x0A146001};

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        int gold = 0;
        FIELDS(isSuccess, gold)
    };
};

/// Asks for the state of the month card.
struct ViewCardRequest : Basepack {
    static constexpr PackType kType{0x0A146002};

    struct Reply : ReplyRecord {
        int leftDay = 0;  ///< 0 or less without a card.
        int reward = 0;   ///< 1 when today's diamonds are taken.
        FIELDS(leftDay, reward)
    };
};

/// Takes the stamina of a meal.
struct EatPowerRequest : Deal {
    static constexpr PackType kType{0x0A146003};
    std::optional<int> eatTimes;  ///< The taps counted.
    FIELDS(eatTimes)

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        FIELDS(isSuccess)
    };
};

/// Asks for the state of the meal times.
struct ViewEatPowerRequest : Basepack {
    static constexpr PackType kType{0x0A146004};

    struct Reply : ReplyRecord {
        int isOpen = 0;               ///< 1 when the player may still eat.
        int isEatTime = 0;            ///< 1 during a meal time.
        std::int64_t leftTime = 0;    ///< Milliseconds until that changes.
        std::int64_t systemTime = 0;  ///< Milliseconds since the epoch.
        int first = 0;                ///< 1 when the meal was taken, like the next two.
        int seconde = 0;
        int three = 0;
        std::string historyName;  ///< Who holds the record.
        int historyTims = 0;
        int lastTime = 0;  ///< The player's last count.
        FIELDS(isOpen, isEatTime, leftTime, systemTime, first, seconde, three, historyName, historyTims, lastTime)
    };
};

/// Asks which level gifts are claimed.
struct ViewLevelRequest : Basepack {
    static constexpr PackType kType{0x0A146005};

    struct Reply : ReplyRecord {
        std::vector<int> levels;
        FIELDS(levels)
    };
};

/// Claims a level gift.
struct LevelRewardRequest : Deal {
    static constexpr PackType kType{0x0A146006};
    std::optional<int> level;
    FIELDS(level)

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        FIELDS(isSuccess)
    };
};

/// The VIP gifts. A status is 0 while the gift may be claimed.
struct VipGiftReply : ReplyRecord {
    std::string vipReward;  ///< The gift of the VIP level, an award string.
    std::string vipDay;     ///< The daily gift.
    int vipRewardStatus = 0;
    int vipDayStatus = 0;
    int nextVipRewardStatus = 0;  ///< The VIP level whose gift is shown.
    FIELDS(vipReward, vipDay, vipRewardStatus, vipDayStatus, nextVipRewardStatus)
};

/// Asks for the VIP gifts.
struct VipOpenRequest : Basepack {
    static constexpr PackType kType{0x0A146013};

    using Reply = VipGiftReply;
};

/// Claims a VIP gift.
struct VipRewardRequest : Deal {
    static constexpr PackType kType{0x0A146014};
    std::optional<int> type;  ///< 0 the level's gift, 1 the daily one.
    FIELDS(type)

    using Reply = VipGiftReply;
};

/// Asks which welfare tabs are closed. This type and the next two travel as negative numbers.
struct OperatFunRequest : Basepack {
    static constexpr PackType kType{0xA1460010};

    struct Reply : ReplyRecord {
        std::vector<int> closes;
        FIELDS(closes)
    };
};

/// Asks for the cumulative-recharge event. Moments are milliseconds since the epoch.
struct ChargeOpenRequest : Basepack {
    static constexpr PackType kType{0xA1460011};

    struct Reply : ReplyRecord {
        std::vector<ChargeSnap> chargeSnaps;
        std::int64_t openTime = 0;
        std::int64_t closeTime = 0;
        std::int64_t sysTime = 0;
        int leftDay = 0;
        int needGold = 0;
        std::string totalReward;  ///< An award string.
        int total = 0;            ///< 2 when it may be claimed.
        FIELDS(chargeSnaps, openTime, closeTime, sysTime, leftDay, needGold, totalReward, total)
    };
};

/// Claims a recharge reward.
struct ChargeRewardRequest : Deal {
    static constexpr PackType kType{0xA1460012};
    std::optional<int> tempID;  ///< A day's, or 0 for the total reward.
    FIELDS(tempID)

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        FIELDS(isSuccess)
    };
};

}  // namespace salient
