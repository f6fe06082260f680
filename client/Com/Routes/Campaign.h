#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

/// The selection of big chapters, on the one given or else where the player was last.
std::unique_ptr<Scene> chapterScene(std::optional<int> bigChapter = {});
/// The map of a stage's chapter, at that stage.
std::unique_ptr<Scene> stageMapScene(int stageID);

}  // namespace salient::Routes
