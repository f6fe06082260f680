/*
 * Puts the liveness popup into a main scene switched to its town: the layer adds the turning
 * earth, opens the popup after 0.3 seconds, and hides the function bar once the transition into
 * the scene has finished.
 */
#include "client/Layer/Legacy/Shop/ActivityLayer.h"

#include "client/Com/Routes/Welfare.h"
#include "client/Scene/FunctionBar.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Older/OlderScenery.h"

namespace salient {
namespace {

constexpr float kEarthSpeed = 0.05f;
constexpr float kPopupDelay = 0.3f;

}  // namespace

std::unique_ptr<Scene> ActivityLayer::scene() {
    auto shell = std::make_unique<NewMainScene>();
    shell->backToTown();
    shell->emplace<ActivityLayer>();
    return shell;
}

ActivityLayer::ActivityLayer() {
    addOlderScenery(*this, "earth", kEarthSpeed);
    delay(kPopupDelay, Routes::openLiveness);
}

void ActivityLayer::onEnterTransitionFinish() {
    parent()->as<NewMainScene>()->functionBar()->setVisible(false);
}

}  // namespace salient
