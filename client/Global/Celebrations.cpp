/*
 * Keeps celebrating popups from overlapping. `begin` lists a popup as on stage, and each node made
 * by `queue` looks regularly until the list is empty, then removes itself and shows its own.
 */
#include "client/Global/Celebrations.h"

#include <algorithm>
#include <vector>

namespace salient::Celebrations {
namespace {

/// How often those that wait look whether it is their turn.
constexpr float kLookSeconds = 0.1f;

std::vector<Ref<Node>> onStage;

bool isAnyOnStage() {
    // Popups don't sign off: those that have stopped running are dropped here, at the next look.
    std::erase_if(onStage, [](const Ref<Node>& popup) { return !popup || !popup->isRunning(); });
    return !onStage.empty();
}

}  // namespace

void begin(Node& popup) {
    onStage.emplace_back(&popup);
}

Node* queue(std::function<void()> show) {
    Scene* scene = Director::get().runningScene();
    if (!scene) return nullptr;
    Node* wait = scene->emplace<Node>();
    wait->every(kLookSeconds, [wait, show = std::move(show)] {
        if (isAnyOnStage()) return;
        wait->removeFromParent();
        show();
    });
    return wait;
}

}  // namespace salient::Celebrations
