#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

/// The leaderboards, opened on fight value and on achievement points.
std::unique_ptr<Scene> rankScene();
std::unique_ptr<Scene> achievementRankScene();

}  // namespace salient::Routes
