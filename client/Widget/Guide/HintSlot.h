#pragma once

#include <functional>

#include "client/Widget/Guide/HelpLayer.h"

namespace salient {

/// Lays a hint over its control as that is now, or hides it while the control is null or not wholly in view.
void follow(HelpLayer& hint, const Node* control);

/// A screen's hold on the overlay of a weak guide, which blocks nothing: the player may do something else. So the hint
/// moves and goes with the control that it points at, and keeps out of sight while something covers the screen. Once it
/// has ended, the town may offer another.
class HintSlot {
public:
    /// `parent` must cover the screen, and hold whatever is to lie above the hint.
    void show(Cue cue, Node* target, Node& parent, int z);
    /// For a control that a list shows now in this cell and now in that one, or in none: it is looked for in each
    /// frame.
    void show(Cue cue, std::function<Node*()> find, Node& parent, int z);
    void remove();

    /// To be called in each frame. Answers whether the hint has just gone with its target.
    bool follow(const Node& screen, bool isCovered);

    explicit operator bool() const { return static_cast<bool>(overlay_); }

private:
    HelpSlot overlay_;
    std::function<Node*()> find_;
    bool comesBack_ = false;  ///< The control may be out of view for a while; else the hint goes with it.
};

}  // namespace salient
