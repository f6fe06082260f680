/*
 * Owns the one shared run record and its reset.
 */
#include "client/Global/RunState.h"

#include "client/Global/LoginState.h"

namespace salient {

RunState& runState = LoginState::make<RunState>();

void RunState::begin(MapType type, ResultMode mode, std::optional<int> stage) {
    // Read before the reset, which would put `PLAY_MAPID` back to 1.
    const int played = stage.value_or(PLAY_MAPID);
    *this = {};
    mode_ = mode;
    PLAY_MAPID = played;
    GAME_MAP_TYPE = type;
    if (type == MapType::TacticalMap) GAME_LAST_MAP = stage;
}

}  // namespace salient
