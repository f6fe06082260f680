#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// The bare pattern of a scene, to start a new one from.
class TemplateScene : public Scene {
public:
    struct Args {};

    explicit TemplateScene(const Args& args = {});

protected:
    void onEnter() override;
    void onEnterTransitionFinish() override;
    void onExit() override;
};

}  // namespace salient
