#pragma once

#include <memory>

#include "client/Com/Engine.h"

namespace salient::Routes {

/// Replaces the running scene by the start screen, whose login road begins at its first step.
void openWelcome();

/// The scene on which a new player picks a name; it follows the opening battle.
std::unique_ptr<Scene> createAccountScene();

}  // namespace salient::Routes
