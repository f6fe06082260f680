/*
 * Creates the one MapState that the map's classes share through mapState.
 */
#include "client/Layer/TacticalMap/MapState.h"

#include "client/Global/LoginState.h"

namespace salient {

MapState& mapState = LoginState::make<MapState>();

}  // namespace salient
