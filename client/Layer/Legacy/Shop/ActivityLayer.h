#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// The liveness popup over a turning earth, in a scene of its own.
class ActivityLayer : public Layer {
public:
    static std::unique_ptr<Scene> scene();

    ActivityLayer();

protected:
    void onEnterTransitionFinish() override;
};

}  // namespace salient
