#pragma once

#include <memory>

#include "client/Com/Engine.h"

namespace salient::Routes {

/// A new scene with the town hub.
std::unique_ptr<Scene> townScene();

}  // namespace salient::Routes
