#pragma once

#include "client/Widget/Overlay.h"

namespace salient {

/// An unseen layer that swallows every touch: put up while something plays that must not be disturbed.
class ModalLayer : public Layer {
public:
    ModalLayer() { swallowTouches(); }
    /// One on the running scene, above its popups.
    static ModalLayer* addToTop() { return runningScene().add(std::make_unique<ModalLayer>(), OverlayZ::kModal); }

    void remove() { removeFromParent(); }
};

}  // namespace salient
