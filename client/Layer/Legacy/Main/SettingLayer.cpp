#include "client/Layer/Legacy/Main/SettingLayer.h"

#include "client/Layer/Profile/Setting.h"
#include "client/Scene/MainScene.h"
#include "client/Widget/Geometry.h"

namespace salient {

std::unique_ptr<Scene> SettingLayer::scene() {
    auto scene = std::make_unique<MainScene>();
    scene->hand()->showNewUI(false);
    scene->emplace<SettingLayer>();
    return scene;
}

SettingLayer::SettingLayer() {
    emplace<Setting>()->setPosition(VisibleRect::center());
}

}  // namespace salient
