/*
 * Shows the settings in the middle of the older scenery, in a main scene with `showNewUI` off. The
 * scenery is added first, and the panel's back button is bound here to lead to the older main
 * screen.
 */
#include "client/Layer/Legacy/Main/SettingLayer.h"

#include "client/Com/Routes/Legacy.h"
#include "client/Layer/Profile/Setting.h"
#include "client/Scene/MainScene.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Older/OlderScenery.h"
#include "engine/UI/Button.h"

namespace salient {

std::unique_ptr<Scene> SettingLayer::scene() {
    auto scene = std::make_unique<MainScene>();
    scene->hand()->showNewUI(false);
    scene->emplace<SettingLayer>();
    return scene;
}

SettingLayer::SettingLayer() {
    addOlderScenery(*this);
    auto* settings = emplace<Setting>();
    settings->setPosition(VisibleRect::center());
    settings->find<ui::Button>("btn_back")->onTap([] { Loading::goTo(Routes::olderMainScene); });
}

}  // namespace salient
