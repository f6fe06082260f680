#pragma once

#include <optional>

#include "client/Com/Engine.h"

namespace salient::Routes {

/// Opened on the commander equipment of a body part, 0 to 3, if one is given.
std::unique_ptr<Scene> robberyScene(std::optional<int> bodyPart = {});
/// The same, at the opponents who hold a fragment.
std::unique_ptr<Scene> robberySceneFor(int splitTempID);

}  // namespace salient::Routes
