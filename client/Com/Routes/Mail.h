/*
 * Declares the factory of the mail scene; the caller owns the scene it gets.
 */
#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

std::unique_ptr<Scene> mailScene();

}  // namespace salient::Routes
