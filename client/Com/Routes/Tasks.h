#pragma once

#include <optional>
#include <vector>

#include "client/Com/Engine.h"
#include "common/Protocol/Task.h"

namespace salient::Routes {

/// Shows the task list in a popup host that outside taps do not close. `taskSnaps`, if given, become the player's task
/// list. The host lies among the running scene's popups or, at z 0, on `parent`.
void openTaskList(const std::optional<std::vector<TaskSnap>>& taskSnaps = {}, Node* parent = nullptr);

}  // namespace salient::Routes
