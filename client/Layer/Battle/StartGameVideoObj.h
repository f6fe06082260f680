#pragma once

#include "common/Protocol/BattleRecord.h"

namespace salient::StartGameVideoObj {

/// The record of the opening battle: the old instructor's last stand. It has exactly two commander orders, the first of
/// them his own first skill, for which the attacks before it have earned the points.
VObj vobj();

}  // namespace salient::StartGameVideoObj
