#include "client/Layer/Legacy/Shop/ActivityLayer.h"

#include "client/Com/Routes/Welfare.h"
#include "client/Scene/FunctionBar.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Factories.h"
#include "client/Widget/SkeletonPlayer.h"

namespace salient {
namespace {

constexpr float kEarthDepth = 490;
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
    add(Sprite::create({.img = "sky.jpg", .sc9 = true, .size = VisibleRect::size(), .pos = VisibleRect::center()}));
    auto* earth = emplace<SkeletonPlayer>("res/ui_animation/earth.json");
    earth->setPosition(VisibleRect::bottom() - Vec2{0, kEarthDepth});
    earth->setTimeScale(kEarthSpeed);
    earth->Play("animation", true);
    delay(kPopupDelay, Routes::openLiveness);
}

void ActivityLayer::onEnterTransitionFinish() {
    parent()->as<NewMainScene>()->functionBar()->setVisible(false);
}

}  // namespace salient
