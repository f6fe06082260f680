#pragma once

#include <memory>
#include <vector>

#include "engine/Input/Touch.h"

namespace engine {

/// Offers each touch to the listeners of the running scene, from the node drawn last to the node drawn first.
/// Global z plays no part. During a scene transition nobody hears of touches.
class TouchDispatcher {
public:
    /// A listener that is asked before those of the scene, whatever scene runs; lower priorities first.
    Subscription addFixed(Owner owner, int priority, TouchHandlers handlers);

    /// The finger, as the host or the driver reports it.
    void press(Vec2 location);
    void move(Vec2 location);
    void release(Vec2 location);
    void cancel();
    /// A turn of the mouse wheel, in notches (up and right are positive). See `Node::onWheel`.
    void wheel(Vec2 location, Vec2 notches);

    /// Takes the present touch from the listeners of one node, which hear `cancelled`.
    void cancelFor(const Node& node);
    bool isPressed() const { return pressed_; }
    /// Where the finger is, or was last.
    Vec2 location() const { return touch_.location; }
    /// The nodes that claimed the present touch, foremost first.
    std::vector<Node*> claimants() const;

private:
    struct Entry {
        std::shared_ptr<TouchListener> listener;
        Ref<Node> node;  ///< empty for a fixed listener
        int priority = 0;

        bool isListening() const;
        bool claims(const Touch& touch) const;
        bool oversees(const Node* other) const;
    };
    using Phase = std::function<void(const Touch&)> TouchHandlers::*;

    std::vector<Entry> listenersInOrder();
    void tell(const std::vector<Entry>& claims, Phase phase) const;
    void finish(Phase phase);

    std::vector<Entry> fixed_;
    std::vector<Entry> claims_;
    Touch touch_;
    bool pressed_ = false;
};

}  // namespace engine
