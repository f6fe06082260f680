#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/Input/Touch.h"

namespace engine {

/// Offers each touch to the listeners of the running scene, from the node drawn last to the node drawn first.
/// Global z plays no part. During a scene transition nobody hears of touches.
///
/// Many players tap everything twice, and must not press what the first tap has brought under their finger. So for
/// 0.3 s the place of a tap belongs to what it has hit: a touch there that would go to anything else is cancelled.
class TouchDispatcher {
public:
    /// How far the finger strays in a double tap.
    static constexpr float kFingerReach = 24;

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
    /// The present touch scrolls from now on, so it is no tap.
    void noteScroll() { scrolls_ = true; }
    /// The present touch stays where it began, however far the finger travels, and stops nothing that moves by itself.
    void pin() { isPinned_ = true; }
    bool isPinned() const { return isPinned_; }
    /// Takes the place of the last touch from everybody for 0.3 s, also from what it has hit: that may pay only once.
    void closePlace();
    /// Whether a touch there could be the second one of a double tap.
    bool isDoubleTap(Vec2 location) const;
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
    struct Tap {
        Vec2 location;
        std::uint64_t frame = 0;
        std::shared_ptr<TouchListener> hit;  ///< null for the bare ground
        bool isClosed = false;
    };
    using Phase = std::function<void(const Touch&)> TouchHandlers::*;

    std::vector<Entry> listenersInOrder();
    void tell(const std::vector<Entry>& claims, Phase phase) const;
    void finish(Phase phase);
    void noteTap();

    std::vector<Entry> fixed_;
    std::vector<Entry> claims_;
    Entry hit_;  ///< the foremost claimant that swallows the present touch, if any
    Touch touch_;
    std::optional<Tap> lastTap_;
    bool pressed_ = false;
    bool scrolls_ = false;
    bool isPinned_ = false;
};

}  // namespace engine
