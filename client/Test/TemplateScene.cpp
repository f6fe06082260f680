/*
 * The constructor and the three hooks do nothing, and the hooks do not call the base class.
 */
#include "client/Test/TemplateScene.h"

namespace salient {

TemplateScene::TemplateScene(const Args& /*args*/) {}

void TemplateScene::onEnter() {}

void TemplateScene::onEnterTransitionFinish() {}

void TemplateScene::onExit() {}

}  // namespace salient
