#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "common/Data/Award.h"
#include "common/Data/TaskType.h"
#include "common/Protocol/Task.h"

namespace salient {

class Row;

/// A task as the tracker and the task list show it: its record, joined with its template and its reward.
struct TaskRow {
    Id taskID;
    int tempID = 0;
    bool isFinish = false;
    bool isNew = false;
    TaskType taskType{};
    std::string title;
    std::string describe;
    int progress = 0;
    int target = 0;
    std::optional<int> jumpStage;  ///< The stage where it is done. Without one it leads to `jumpID`.
    int jumpID = 0;
    Award reward;
    int getExp = 0;  ///< The player experience that it gives.
};

/// A task's row of `TaskTemp`; null if it has none.
const Row* taskTemplateOf(const TaskSnap& task);
bool isMainTask(const TaskSnap& task);
bool isLevelGoal(const TaskSnap& task);

/// The rows of tasks, in their order. A task without a template has none.
std::vector<TaskRow> taskRowsOf(const std::vector<TaskSnap>& tasks);
/// The same for the player's own task list.
std::vector<TaskRow> currentTaskRows();

namespace PlayerInfo {
/// By their template's level and id.
using TasksByLevel = std::map<int, std::map<int, TaskSnap>>;
/// A copy of the player's task list, in groups.
TasksByLevel arrangeTask();
}  // namespace PlayerInfo

}  // namespace salient
