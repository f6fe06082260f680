#pragma once

#include <string>

namespace salient {

/// Tells a player who has bought all of today's stamina so, and of a higher VIP level if that would sell him more.
std::string staminaSoldOut(int vipLevel);

}  // namespace salient
