#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

std::unique_ptr<Scene> arenaScene();
/// Adds the prestige shop to `parent`.
void openPrestigeShop(Node& parent);

}  // namespace salient::Routes
