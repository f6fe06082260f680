#pragma once

#include "client/Widget/SkeletonPlayer.h"

namespace salient {

/// The ripple that plays wherever the player taps.
class Pointer : public SkeletonPlayer {
public:
    /// What a scene adds to have ripples. It sees every touch while it is on stage, and takes none away.
    static std::unique_ptr<Layer> getPointerLayer();

    Pointer();
    void onClick(Vec2 position);
};

}  // namespace salient
