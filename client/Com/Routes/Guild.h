#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

std::unique_ptr<Scene> guildScene();
/// Opens the mercenary camp in a popup host, or says that the player must join a guild first.
void openMercenaryCamp();

}  // namespace salient::Routes
