/*
 * Plays the comic once over the whole screen with a skip button on top, and loads shared sprite
 * sheets on entering. The end of the animation and the button both go through one guarded jump to
 * the next scene.
 */
#include "client/Layer/Login/StartCartoon.h"

#include "client/Com/CacheManager.h"
#include "client/Com/Routes/OpeningBattle.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "engine/Scene/Transitions.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr float kFadeSeconds = 0.5F;

}  // namespace

StartCartoon::StartCartoon() {
    auto* comic = emplace<SkeletonPlayer>("res/manhua/kj_manhua.json");
    UIScale::place(comic);
    comic->Play("animation", false, [this] { jumpToNext(); });

    add(csh::create("res/ncsui/startCartoon.json"));
    // The touch phase is ignored, so one tap can call the jump more than once.
    find<ui::Button>("btn_skip")->onTouch([this](ui::TouchPhase, const Touch&) { jumpToNext(); });
}

void StartCartoon::onEnter() {
    for (const char* sheet :
         {"res/package/common_1.plist", "res/package/common_2.plist", "res/ui_img/item_icon.plist"}) {
        CacheManager::addSpriteFrames(sheet);
    }
}

void StartCartoon::jumpToNext() {
    // `exchange` returns the old value, so only the first call replaces the scene.
    if (std::exchange(inNext_, true)) return;
    Director::get().replaceScene(Routes::openingBattleScene(), transition::fade(kFadeSeconds, Color::White));
}

}  // namespace salient
