#pragma once

#include <memory>

#include "client/Com/Engine.h"

namespace salient::Routes {

/// The scene of the recorded battle that a new player sees. At its end it opens `createAccountScene`.
std::unique_ptr<Scene> openingBattleScene();

}  // namespace salient::Routes
