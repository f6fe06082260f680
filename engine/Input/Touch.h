#pragma once

#include <functional>

#include "engine/Math/Geometry.h"
#include "engine/Scene/Subscription.h"

namespace engine {

/// The finger, in world coordinates. There is only ever one.
struct Touch {
    Vec2 location;
    Vec2 previous;
    Vec2 start;

    Vec2 delta() const { return location - previous; }
    Vec2 travel() const { return location - start; }
};

/// What a listener does with touches. Every field may be left out.
struct TouchHandlers {
    /// Whether a touch that this listener claims is kept from the listeners behind it.
    bool swallow = false;
    /// Whether it is also offered a touch that a node below its own has swallowed: so a list scrolls under a button.
    bool oversees = false;
    /// Answers whether to claim the touch; only claimants hear the rest of it. It is asked wherever the touch lies
    /// and even while the node is hidden (see `Node::hitTest`). Without it, every touch is claimed while the node
    /// shows.
    std::function<bool(const Touch&)> began;
    std::function<void(const Touch&)> moved;
    std::function<void(const Touch&)> ended;
    std::function<void(const Touch&)> cancelled;
};

struct TouchListener : Registration {
    TouchHandlers handlers;
};

}  // namespace engine
