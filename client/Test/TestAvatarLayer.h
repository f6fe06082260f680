#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// Two units, and a button for each thing that the first can do.
class TestAvatarLayer : public Layer {
public:
    static std::unique_ptr<Scene> scene();

    TestAvatarLayer();
};

}  // namespace salient
