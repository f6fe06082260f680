/*
 * Checks an entry's gate, reports the visit and opens the feature, or makes the usual opening
 * action.
 */
#include "client/Scene/Entrance.h"

#include "client/Network/NetworkManager.h"

namespace salient {

bool Entrance::isOpen(OpenControl::Tip tip) const {
    // An entry without a gate is open.
    return !gate || OpenControl::getData(*gate, tip);
}

bool Entrance::enter() const {
    if (!isOpen(OpenControl::Tip::Show)) return false;
    if (trackingStep) NetworkManager::sendMaidian(*trackingStep);
    open();
    return true;
}

std::function<void()> toScene(SceneMaker next, float fadeSeconds) {
    return [=] { Loading::goTo(next, fadeSeconds); };
}

}  // namespace salient
