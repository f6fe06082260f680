#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

#include "client/Global/PlayerInfo.h"

namespace salient::PlayerInfo {

/// What the player can spend: the stamina that comes back by itself, and that which he has bought.
inline int stamina() {
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(
        std::clamp<std::int64_t>(std::int64_t{state.player.tiLi} + state.player.buyTiLi, Limits::min(), Limits::max()));
}

}  // namespace salient::PlayerInfo
