#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// The backdrop of the older screens: a sky, and the land turning under it. The level tasks have a land of their own.
void addOlderScenery(Layer& screen, std::string_view land = "home_page", float speed = 1);

}  // namespace salient
