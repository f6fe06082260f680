#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

std::unique_ptr<Scene> commanderScene();

/// Only shows a piece of commander equipment, over the running scene.
void showCommanderEquipment(int equipTempID, int level, int equipExp);

}  // namespace salient::Routes
