#include "client/Widget/Guide/HintSlot.h"

#include "client/Global/HelpLogic.h"

namespace salient {

void HintSlot::show(Cue cue, Node* target, Node& parent, int z) {
    target_ = target;
    if (overlay_ && overlay_->parent() != &parent) overlay_.remove();
    overlay_.show({.cue = cue, .point = target, .parent = &parent, .z = z});
}

void HintSlot::remove() {
    if (!overlay_) return;
    overlay_.remove();
    guideState.HELP_LOCALINDEXT = 0;
}

bool HintSlot::follow(const Node& screen, bool isCovered) {
    if (!overlay_) return false;
    if (!target_ || !target_->isShown()) {
        remove();
        return true;
    }
    overlay_->aim(target_.get());
    if (target_->isBelow(screen)) overlay_->setVisible(!isCovered);
    return false;
}

}  // namespace salient
