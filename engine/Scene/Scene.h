#pragma once

#include "engine/Scene/Node.h"

namespace engine {

/// A node of the design size that is placed by its lower left corner and scales about its middle.
class Layer : public Node {
public:
    Layer();
};

/// The root of a screen: what the director shows.
class Scene : public Layer {};

/// Shows the way from one scene to the next. Both scenes run while it lasts, and neither takes touches.
/// The new scene hears `onEnter` when it begins; when it is over the old one hears `onExit`, and the new one
/// `onEnterTransitionFinish`.
class Transition : public Node {
public:
    /// Ends the transition before the next frame.
    void finish() { finished_ = true; }

protected:
    /// The two scenes, from `onEnter` on.
    Scene& outgoing() const { return *outgoing_; }
    Scene& incoming() const { return *incoming_; }

private:
    friend class Director;

    Ref<Scene> outgoing_;
    Ref<Scene> incoming_;
    bool finished_ = false;
};

}  // namespace engine
