/*
 * The constructor loads the named sheets before any child can be added, and the kept list tells
 * the exit which ones to unload.
 */
#include "client/Test/TestNewScene.h"

#include "client/Com/CacheManager.h"

namespace salient {

TestNewScene::TestNewScene(std::vector<std::string> uifiles) : uifiles_(std::move(uifiles)) {
    for (const std::string& sheet : uifiles_) CacheManager::addSpriteFrames(sheet);
}

void TestNewScene::onExit() {
    for (const std::string& sheet : uifiles_) CacheManager::removeSpriteFramesFromFile(sheet);
}

}  // namespace salient
