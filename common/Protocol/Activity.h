#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// A special event.
struct ActivitySnap {
    int tempID = 0;
    int activityType = 0;
    std::string name;
    std::string icon;
    std::string title;
    std::string content;
    std::string openTime;
    std::string closeTime;
    std::vector<std::string> rewards;
    std::string tip;
    std::int64_t openDates = 0;  ///< Milliseconds since the epoch, like the next.
    std::int64_t closeDates = 0;
    std::string extraValue;
    std::string reward;  ///< Two parts joined by "*"; the second is an award string.
    int rewardType = 0;  ///< 1 claimed, 2 may be claimed.
    FIELDS(tempID, activityType, name, icon, title, content, openTime, closeTime, rewards, tip, openDates, closeDates,
           extraValue, reward, rewardType)
};

/// The player's part in a special event.
struct PlayerActivitySnap {
    int activityID = 0;
    std::string activityReward;
    std::int64_t rewardTime = 0;
    std::int64_t activityStart = 0;
    std::int64_t activityClose = 0;
    FIELDS(activityID, activityReward, rewardTime, activityStart, activityClose)
};

/// Asks for the special events.
struct GetAllActivityRequest : Basepack {
    static constexpr PackType kType{0x0A144001};

    struct Reply : ReplyRecord {
        std::vector<ActivitySnap> activitySnaps;
        std::vector<PlayerActivitySnap> playerActivitySnaps;
        std::int64_t currentTime = 0;  ///< Milliseconds since the epoch.
        FIELDS(activitySnaps, playerActivitySnaps, currentTime)
    };
};

/// Claims the reward of a special event.
struct GetRewardRequest : Deal {
    static constexpr PackType kType{0x0A144002};
    std::optional<int> tempID;
    std::optional<std::string> reward;  ///< The event's whole reward text.
    FIELDS(tempID, reward)
};

/// Claims the gift for the first recharge.
struct FirstChargeRewardRequest : Deal {
    static constexpr PackType kType{0x0A144004};

    struct Reply : ReplyRecord {
        std::string firstRecharge;  ///< An award string.
        FIELDS(firstRecharge)
    };
};

/// Asks for the state of that gift.
struct ChargeDetailRequest : Basepack {
    static constexpr PackType kType{0x0A144005};

    struct Reply : ReplyRecord {
        int charge = 0;  ///< 0 no recharge yet, 2 may be claimed, 1 otherwise.
        FIELDS(charge)
    };
};

}  // namespace salient
