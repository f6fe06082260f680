#pragma once

#include "common/Protocol/Basepack.h"

namespace salient {

/// What a push says about a task or an achievement.
enum class ProgressStatus {
    None = 0,
    New = 1,
    Changed = 2,
};

/// The progress of a task, counted against the template's conditions of the same names.
struct TaskSnap {
    Id taskID;
    int tempID = 0;
    int conditionOne = 0;
    int conditionTwo = 0;
    int finish = 0;  ///< 1 when the goal is reached.
    int reward = 0;  ///< 1 when the reward is taken.
    ProgressStatus status{};
    FIELDS(taskID, tempID, conditionOne, conditionTwo, finish, reward, status)
};

/// Asks for the open tasks.
struct GetAllTaskRequest : Basepack {
    static constexpr PackType kType{0x0A138001};

    struct Reply : ReplyRecord {
        std::vector<TaskSnap> taskSnaps;
        FIELDS(taskSnaps)
    };
};

/// Claims the reward of a finished task.
struct GetTaskRewardRequest : Deal {
    static constexpr PackType kType{0x0A138002};
    std::optional<int> tempID;
    FIELDS(tempID)

    struct Reply : ReplyRecord {
        int result = 0;
        FIELDS(result)
    };
};

/// Tasks were added or advanced.
struct TaskChangeNotify : PushRecord {
    static constexpr PackType kType{0x0C138001};
    std::vector<TaskSnap> taskSnaps;
    FIELDS(taskSnaps)
};

}  // namespace salient
