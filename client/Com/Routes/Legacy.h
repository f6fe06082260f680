#pragma once

#include <vector>

#include "client/Com/Engine.h"

namespace salient {

struct SplitSnap;

namespace Routes {

/// The older main screen.
std::unique_ptr<Scene> olderMainScene();
/// The older carousel of big chapters, and the map of one.
std::unique_ptr<Scene> olderChapterScene();
std::unique_ptr<Scene> olderBigChapterScene(int bigChapter);

/// The older shop scene, which shows the older recruit shop.
std::unique_ptr<Scene> olderShopScene();
std::unique_ptr<Layer> olderRecruitShop();

/// The older commander screen, with the commander fragments that the server has listed.
std::unique_ptr<Scene> olderCommanderScene(const std::vector<SplitSnap>& fragments);

}  // namespace Routes
}  // namespace salient
