#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

/// The older main screen.
std::unique_ptr<Scene> olderMainScene();

}  // namespace salient::Routes
