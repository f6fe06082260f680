#pragma once

#include "client/Widget/Popup/CoverLayerManager.h"

namespace salient {

/// The ways to a commander's fragments, each with a button that leads there.
class SplitGetWayLayer : public CoverLayerManager {
public:
    /// Shows it on the running scene.
    static SplitGetWayLayer* create(int leaderTempID) { return runningScene().emplace<SplitGetWayLayer>(leaderTempID); }

    explicit SplitGetWayLayer(int leaderTempID);
};

}  // namespace salient
