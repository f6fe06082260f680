#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

std::unique_ptr<Scene> commanderScene();

}  // namespace salient::Routes
