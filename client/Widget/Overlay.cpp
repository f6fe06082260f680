#include "client/Widget/Overlay.h"

#include <limits>

#include "base/Error.h"

namespace salient {
namespace {

constexpr float kUnreadSeconds = 0.3f;

}  // namespace

Scene& runningScene() {
    const Director& director = Director::get();
    Scene* scene = director.runningScene() ? director.runningScene() : director.nextScene();
    base::require(scene, "there is no scene to put an overlay on");
    return *scene;
}

Action popIn(float seconds) {
    return act::scaleTo(seconds, 1).eased(Ease::BackOut);
}

Action popOut(float seconds) {
    return act::scaleTo(seconds, 0).eased(Ease::BackIn);
}

Veil::Veil(Color color) : ColorLayer(color) {
    listenToTouches({.swallow = true, .ended = [this](const Touch& touch) {
                         if (!isClosing()) onVeilTouched(touch.location);
                     }});
}

Node* Veil::addShield() {
    Node* shield = add(std::make_unique<Node>(), std::numeric_limits<int>::max());
    shield->swallowTouches();
    return shield;
}

void Veil::waitForReader() {
    // Nobody reads faster in a faster game.
    const float seconds = kUnreadSeconds * Director::get().scheduler().timeScale();
    Node* shield = addShield();
    shield->setName("unread");
    shield->run(act::sequence({act::delay(seconds), act::removeSelf()}));
}

bool Veil::beginClosing() {
    if (isClosing()) return false;
    shield_ = addShield();
    return true;
}

void Veil::endClosing() {
    if (shield_) shield_->removeFromParent();
}

void OwnedCallback::operator()() const {
    // A copy, since the callback may replace itself.
    if (callback && owner.isAlive()) base::guarded(std::function(callback));
}

}  // namespace salient
