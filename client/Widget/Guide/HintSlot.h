#pragma once

#include "client/Widget/Guide/HelpLayer.h"

namespace salient {

/// Whether something modal has been opened over a control, such as the profile over a popup's button.
bool isVeiled(const Node& control);

/// A screen's hold on the overlay of a weak guide, which blocks nothing: the player may do something else. So the hint
/// moves and goes with the control that it points at, and keeps out of sight while something covers the screen. Once it
/// has ended, the town may offer another.
class HintSlot {
public:
    /// `parent` must cover the screen, and hold whatever is to lie above the hint.
    void show(Cue cue, Node* target, Node& parent, int z);
    void remove();

    /// To be called in each frame. Answers whether the hint has just gone with its target.
    bool follow(const Node& screen, bool isCovered);

    explicit operator bool() const { return static_cast<bool>(overlay_); }

private:
    HelpSlot overlay_;
    Ref<Node> target_;
};

}  // namespace salient
