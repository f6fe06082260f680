#pragma once

#include <vector>

#include "client/Com/Engine.h"

namespace salient::PlayerInfo {

/// The seconds until the free draw of each pool; empty before the server has told.
extern std::vector<int>& DEPOT_TIME;
/// The free draws of the first pool left today.
extern int& freeTime;
/// The seconds until the next online reward, as the server last told them.
extern int& ONLINE_REWARD_TIME;

/// Asks the server how long the free card draws and the online reward are away.
void askForCountdowns();
/// Asks the same, and counts the draws down in real time until the timer that it gives is cancelled. A draw that
/// becomes free raises the shop's red point. At midnight the red points of the activities are asked for anew.
[[nodiscard]] Subscription updateGlobalTime();

}  // namespace salient::PlayerInfo
