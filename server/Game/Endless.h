#pragma once

#include <vector>

#include "common/Protocol/Rank.h"
#include "server/Game/Player.h"

namespace salient::server {

/// Everybody's best run of the endless challenge, by the stars that it brought.
std::vector<UnlimitRankData> endlessRanking(Player& player);

}  // namespace salient::server
