#pragma once

namespace salient {

/// A task's `Tasktype`. Only the older level tasks show the goals of levels, which are claimed together.
enum class TaskType { Main = 1, Side = 2, Daily = 3, Level = 4 };

}  // namespace salient
