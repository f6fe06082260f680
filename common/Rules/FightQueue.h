#pragma once

#include <vector>

#include "common/Rules/AttackMode.h"

namespace salient {

/// The living units of both sides from the slowest to the fastest: a round takes its turns from the end. The left side
/// wins a near tie.
std::vector<Place> sortFightQueue(const Armies& armies);

}  // namespace salient
