#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// The tutorial steps that are done.
struct GuideStepsReply : ReplyRecord {
    std::vector<int> guideSteps;
    FIELDS(guideSteps)
};

/// Reports a finished tutorial step or, from 10501 up, a tracking step.
struct NewGuideRequest : Basepack {
    static constexpr PackType kType{0x0A137001};
    std::optional<int> guideStep;
    FIELDS(guideStep)

    using Reply = GuideStepsReply;
};

/// Asks for the tutorial steps that are done.
struct GetAllGuideRequest : Basepack {
    static constexpr PackType kType{0x0A137002};

    using Reply = GuideStepsReply;
};

}  // namespace salient
