#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// The backdrop of the older screens: a sky, and the land turning under it.
void addOlderScenery(Layer& screen);

}  // namespace salient
