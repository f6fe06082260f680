#pragma once

namespace salient::Routes {

/// Shows the task list in a popup host that outside taps do not close.
void openTaskList();

}  // namespace salient::Routes
