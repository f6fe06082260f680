#pragma once

#include <string>

#include "common/Protocol/Bg.h"

namespace salient {

/// The milliseconds that the road to a boss of the running race takes.
int roadTimeMs();

/// How long a side has been under way in all. The road counts once for every boss, at every boss.
int totalTimeMs(const BgSnap& side);

/// Minutes and seconds, such as "1:5". Hours are not shown.
std::string raceTimeText(int milliseconds);

}  // namespace salient
