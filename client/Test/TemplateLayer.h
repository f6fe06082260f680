#pragma once

#include "client/Com/Engine.h"

namespace salient {

/// The bare pattern of a screen, to start a new one from.
class TemplateLayer : public Layer {
public:
    struct Args {};

    explicit TemplateLayer(const Args& args = {});

protected:
    void onEnter() override;
    void onEnterTransitionFinish() override;
    void onExit() override;
};

}  // namespace salient
