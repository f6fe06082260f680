#pragma once

#include "common/Protocol/Basepack.h"
#include "common/Protocol/Task.h"

namespace salient {

/// The progress of an achievement; the fields mean what a task's do.
struct AttainmentSnap {
    Id attainmentID;
    int tempID = 0;
    int conditionOne = 0;
    int conditionTwo = 0;
    int finish = 0;
    int reward = 0;
    ProgressStatus status{};
    FIELDS(attainmentID, tempID, conditionOne, conditionTwo, finish, reward, status)
};

/// Claims the reward of an achievement.
struct AttainmentRewardRequest : Deal {
    static constexpr PackType kType{0x0A132001};
    std::optional<int> tempID;
    FIELDS(tempID)

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        FIELDS(isSuccess)
    };
};

/// Wears a title.
struct ChoiceTitleRequest : Basepack {
    static constexpr PackType kType{0x0A132002};
    std::optional<int> tempID;  ///< 0 hides the title.
    FIELDS(tempID)

    struct Reply : ReplyRecord {
        int isSuccess = 0;
        FIELDS(isSuccess)
    };
};

/// Whether the reward of a level goal is taken.
struct AttainmentAddSnap {
    int taskType = 0;  ///< The level.
    int finish = 0;
    int reward = 0;
    FIELDS(taskType, finish, reward)
};

/// The level goals of the older task screen.
struct AttainmentAddReply : ReplyRecord {
    std::vector<AttainmentAddSnap> attainmentAddSnaps;
    FIELDS(attainmentAddSnaps)
};

/// Asks for the level goals.
struct GetAttainmentAddRequest : Basepack {
    static constexpr PackType kType{0x0A132003};

    using Reply = AttainmentAddReply;
};

/// Claims the reward of a level goal.
struct GetAttainmentRewardRequest : Deal {
    static constexpr PackType kType{0x0A132004};
    std::optional<int> level;
    FIELDS(level)

    using Reply = AttainmentAddReply;
};

/// Achievements were added or advanced.
struct AttainmentNotify : PushRecord {
    static constexpr PackType kType{0x0C132004};
    std::vector<AttainmentSnap> attainmentSnaps;
    FIELDS(attainmentSnaps)
};

}  // namespace salient
