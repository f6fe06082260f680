#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

std::unique_ptr<Scene> robberyScene();

}  // namespace salient::Routes
