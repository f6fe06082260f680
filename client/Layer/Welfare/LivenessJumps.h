#pragma once

namespace salient {

enum class LivenessScreen { Tab, Popup };

/// Logging in, for one, is done nowhere else.
bool hasLivenessJump(int taskID, LivenessScreen screen);

/// Leads to where a liveness task is done, or says from which level on that is open.
void goToLivenessTask(int taskID, LivenessScreen screen);

}  // namespace salient
