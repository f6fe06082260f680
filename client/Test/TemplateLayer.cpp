/*
 * The constructor and the three hooks do nothing, and the hooks do not call the base class.
 */
#include "client/Test/TemplateLayer.h"

namespace salient {

TemplateLayer::TemplateLayer(const Args& /*args*/) {}

void TemplateLayer::onEnter() {}

void TemplateLayer::onEnterTransitionFinish() {}

void TemplateLayer::onExit() {}

}  // namespace salient
