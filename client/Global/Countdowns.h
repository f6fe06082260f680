#pragma once

#include "client/Com/Engine.h"

namespace salient::PlayerInfo {

/// Asks the server how long the free card draws and the online reward are away, and counts the draws down in real time
/// until the timer that it gives is cancelled. A draw that becomes free raises the shop's red point.
[[nodiscard]] Subscription updateGlobalTime();

}  // namespace salient::PlayerInfo
