#pragma once

#include <optional>

/// The marks of tasks: on the task list for a finished one, and on the stage or feature that an open one leads to.
namespace salient::TaskRed {

/// Rebuilds the marks from the task list, and sends `NET_TASK_UPDATE`.
void updateTask();

/// Whether a finished task waits for its reward.
bool isHasRed();
/// Whether an open task leads to any stage, or to this one.
bool checkPoints();
bool checkPoints(int bigChapterID, int chapterID, int stageID);
/// Whether an open task leads to the screen of a jump id, or to any.
bool checkView(std::optional<int> jumpID = std::nullopt);

}  // namespace salient::TaskRed
