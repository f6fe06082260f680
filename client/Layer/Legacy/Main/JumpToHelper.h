#pragma once

#include <functional>

#include "client/Com/Engine.h"

namespace salient {

/// An older way into the jump ids, which has a fallback for the jumps that stay on the running scene.
class JumpToHelper : public Layer {
public:
    /// Runs the jump on a layer over the running scene that keeps every touch from it. If the jump leaves the scene,
    /// the layer goes by itself; or else the fallback runs, and the caller removes the layer.
    static Ref<JumpToHelper> JumpToFunction(int jumpID, const std::function<void()>& fallback = nullptr);

    JumpToHelper() { swallowTouches(); }
};

}  // namespace salient
