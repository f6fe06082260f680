#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

/// The older main screen.
std::unique_ptr<Scene> olderMainScene();
/// The older carousel of big chapters.
std::unique_ptr<Scene> olderChapterScene();

}  // namespace salient::Routes
