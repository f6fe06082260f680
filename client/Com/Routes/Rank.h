#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

/// The leaderboards.
std::unique_ptr<Scene> rankScene();

}  // namespace salient::Routes
