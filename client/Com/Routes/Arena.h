#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

std::unique_ptr<Scene> arenaScene();
/// Opens the prestige shop over the running scene and whatever lies on it.
void openPrestigeShop();

}  // namespace salient::Routes
