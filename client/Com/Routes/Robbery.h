#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

std::unique_ptr<Scene> robberyScene();
/// The same, at the opponents who hold a fragment.
std::unique_ptr<Scene> robberySceneFor(int splitTempID);

}  // namespace salient::Routes
