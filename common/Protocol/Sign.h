#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// This month's sign-in state.
struct SignReply : ReplyRecord {
    int month = 0;
    int totalSign = 0;  ///< Days signed.
    int daySign = 0;    ///< 1 when today is signed.
    int vipSign = 0;    ///< 1 when today's VIP extra is taken.
    FIELDS(month, totalSign, daySign, vipSign)
};

/// Signs in today or, when that is done, takes the VIP extra.
struct SignInRequest : Deal {
    static constexpr PackType kType{0x0A140001};

    using Reply = SignReply;
};

/// Asks for this month's sign-in state.
struct AllSignDetailRequest : Basepack {
    static constexpr PackType kType{0x0A140003};

    using Reply = SignReply;
};

/// The state of the online rewards.
struct OnlineReply : ReplyRecord {
    int left = 0;  ///< Seconds until the next one, or until the last when all are claimed; below 0 once they are over.
    int step = 0;  ///< How many are claimed.
    FIELDS(left, step)
};

/// Asks for the state of the online rewards.
struct OnlineLeftTimeRequest : Basepack {
    static constexpr PackType kType{0x0A140004};

    using Reply = OnlineReply;
};

/// Claims an online reward.
struct OnlineRewardRequest : Deal {
    static constexpr PackType kType{0x0A140005};
    std::optional<int> tempID;
    FIELDS(tempID)

    using Reply = OnlineReply;
};

}  // namespace salient
