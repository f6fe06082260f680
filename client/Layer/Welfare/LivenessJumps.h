#pragma once

namespace salient {

enum class LivenessScreen { Tab, Popup };

/// Leads to where a liveness task is done, or says from which level on that is open.
void goToLivenessTask(int taskID, LivenessScreen screen);

}  // namespace salient
