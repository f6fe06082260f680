#include "client/Widget/Guide/HintSlot.h"

#include <algorithm>

#include "client/Global/HelpLogic.h"
#include "client/Widget/Overlay.h"

namespace salient {

bool isVeiled(const Node& control) {
    const Node* parent = control.parent();
    if (!parent) return false;
    const std::vector<Node*> siblings = parent->children();
    const auto above = std::next(std::ranges::find(siblings, &control));
    return std::any_of(above, siblings.end(), [](const Node* other) { return dynamic_cast<const Veil*>(other); }) ||
           isVeiled(*parent);
}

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
    overlay_->setVisible(!(target_->isBelow(screen) ? isCovered : isVeiled(*target_)));
    return false;
}

}  // namespace salient
