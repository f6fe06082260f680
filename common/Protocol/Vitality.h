#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// How often a liveness task was done today.
struct VitalitySnap {
    int tempID = 0;
    int finishTimes = 0;
    FIELDS(tempID, finishTimes)
};

/// Asks for today's liveness.
struct GetAllVitalityRequest : Basepack {
    static constexpr PackType kType{0x0A121001};

    struct Reply : ReplyRecord {
        int levelStep = 0;  ///< The mask of claimed tiers, bit 0 for tier 1.
        int totalScore = 0;
        std::vector<VitalitySnap> vitalitySnapList;
        FIELDS(levelStep, totalScore, vitalitySnapList)
    };
};

/// Claims a liveness tier.
struct GetVitalityRewardRequest : Deal {
    static constexpr PackType kType{0x0A121002};
    std::optional<int> levelStep;  ///< The tier, 1 to 6.
    FIELDS(levelStep)

    struct Reply : ReplyRecord {
        int levelStep = 0;  ///< The new mask of claimed tiers.
        FIELDS(levelStep)
    };
};

/// The whole liveness state.
struct VitalityNotify : PushRecord {
    static constexpr PackType kType{0x0C121001};
    int levelStep = 0;
    int totalScore = 0;
    std::vector<VitalitySnap> vitalitySnapList;
    FIELDS(levelStep, totalScore, vitalitySnapList)
};

/// One liveness task advanced.
struct VitalityItemNotify : PushRecord {
    static constexpr PackType kType{0x0C121002};
    int levelStep = 0;
    int totalScore = 0;
    VitalitySnap snap;
    FIELDS(levelStep, totalScore, snap)
};

}  // namespace salient
