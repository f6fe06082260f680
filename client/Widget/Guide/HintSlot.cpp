/*
 * Keeps a hint on its control from frame to frame. `show` stores how to find the control, and the
 * member `follow` looks it up again, moves or hides the hint, and ends it if a fixed target is
 * gone or hidden. `comesBack_` tells the two kinds of target apart.
 */
#include "client/Widget/Guide/HintSlot.h"

#include <algorithm>

#include "client/Global/HelpLogic.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Overlay.h"

namespace salient {
namespace {

/// Cut off neither by the screen's edge nor by that of a list.
bool isInView(const Node& control) {
    const Rect screen = VisibleRect::getVisibleRect();
    const Rect box = control.worldBounds();
    return control.isShown() && screen.contains(box.at(Anchor::BottomLeft)) &&
           screen.contains(box.at(Anchor::TopRight)) && !control.isClippedAt(box.center());
}

}  // namespace

void follow(HelpLayer& hint, const Node* control) {
    const bool isToSee = control && isInView(*control);
    if (isToSee) hint.aim(control);
    hint.setVisible(isToSee);
}

void HintSlot::show(Cue cue, std::function<Node*()> find, Node& parent, int z) {
    const Node* target = find();
    // `HelpSlot::show` would reuse the overlay under its old parent, so one that hangs elsewhere
    // is removed first.
    if (overlay_ && overlay_->parent() != &parent) overlay_.remove();
    overlay_.show({.cue = cue, .point = target ? GuidePoint(target) : GuidePoint(), .parent = &parent, .z = z});
    salient::follow(*overlay_, target);
    find_ = std::move(find);
    comesBack_ = true;
}

void HintSlot::show(Cue cue, Node* target, Node& parent, int z) {
    show(
        cue, [target = Ref(target)] { return target.get(); }, parent, z);
    // After the call, since the other overload sets it to true.
    comesBack_ = false;
}

void HintSlot::remove() {
    if (!overlay_) return;
    overlay_.remove();
    // Clears the sub-step that `reSetLayer` noted.
    guideState.HELP_LOCALINDEXT = 0;
}

bool HintSlot::follow(const Node& screen, bool isCovered) {
    if (!overlay_) return false;
    const Node* target = find_();
    if (!comesBack_ && !(target && target->isShown())) {
        remove();
        return true;
    }
    salient::follow(*overlay_, target);
    // Comes after `follow`, which has just shown the hint if its control is in view.
    if (target && (target->isBelow(screen) ? isCovered : isVeiled(*target))) overlay_->hideLayer();
    return false;
}

}  // namespace salient
