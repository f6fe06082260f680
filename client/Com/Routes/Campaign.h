#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

/// The selection of big chapters, on the one given or else on the last that is open.
std::unique_ptr<Scene> chapterScene(std::optional<int> bigChapter = {});
/// The map of a chapter, with the truck at its start.
std::unique_ptr<Scene> chapterMapScene(int bigChapter, int chapter);
/// The map of a stage's chapter, pointing at that stage.
std::unique_ptr<Scene> stageMapScene(int stageID);
/// The way back from a battle or a tactical map: the chapter's map shown last, at the stage entered last.
std::unique_ptr<Scene> lastStageMapScene();

}  // namespace salient::Routes
