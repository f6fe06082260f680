/*
 * Drives a curtain through two scene replacements. `lower` brings it in and `onEnter` starts
 * closing; when that transition finishes, `onClosed` runs, and a later `raise` replaces the
 * curtain while `open` uncovers the next scene.
 */
#include "client/Widget/Transition/CurtainScene.h"

#include "engine/Scene/Transitions.h"

namespace salient {

void CurtainScene::lower(std::unique_ptr<CurtainScene> curtain) {
    CurtainScene& self = *curtain;
    self.replaceSceneBy(std::move(curtain), std::make_unique<engine::TransitionByOrder>([] {}, true));
}

void CurtainScene::raise(std::unique_ptr<Scene> next) {
    Director& director = Director::get();
    // If the director already has another scene lined up, `next` is discarded rather than
    // replacing it.
    if (director.nextScene() != this) return director.discard(std::move(next));
    replaceSceneBy(std::move(next), std::make_unique<engine::TransitionByOrder>([this] { open(); }, false));
}

void CurtainScene::replaceSceneBy(std::unique_ptr<Scene> scene, std::unique_ptr<engine::Transition> movement) {
    movement_ = movement.get();
    Director::get().replaceScene(std::move(scene), std::move(movement));
}

void CurtainScene::finishMoving() {
    if (movement_) movement_->finish();
}

// A scene enters again after another was pushed over it; a curtain closes only once.
void CurtainScene::onEnter() {
    if (!hasClosed_) close();
}

void CurtainScene::onEnterTransitionFinish() {
    // The flag is set before the call, so entering again repeats neither `close` nor `onClosed`.
    if (!std::exchange(hasClosed_, true)) onClosed();
}

}  // namespace salient
