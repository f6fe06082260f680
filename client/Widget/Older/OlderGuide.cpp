/*
 * Shows a single hand hint that all callers share: pointing somewhere new removes the old hand and
 * adds another as a child of the control, centred on it.
 */
#include "client/Widget/Older/OlderGuide.h"

#include "client/Global/PlayerInfo.h"
#include "client/Global/Tutorial.h"
#include "client/Widget/Overlay.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {
namespace {

constexpr int kHandZ = 15000;

}  // namespace

void OlderGuide::pointAt(Node* control, int lesson) {
    static Ref<engine::Skeleton> hand;
    // The old hand goes before the checks, so a null control or a finished lesson clears the hint.
    if (hand) hand->removeFromParent();
    if (!control || PlayerInfo::getHelpIndext(lesson)) return;
    hand = control->add(std::make_unique<engine::Skeleton>("res/ui_animation/tishi.json"), kHandZ);
    hand->setPosition(control->localBounds().center());
    hand->setAnimation("animation", true);
}

void OlderGuide::pointOnPage(Node* control) {
    if (runningScene().tryChild(kPageTag)) pointAt(control, Lesson::Deployment);
}

}  // namespace salient
