#pragma once

#include "client/Scene/NewScene.h"

namespace salient {

/// The shell of the commander page, with a marquee of its own.
class CommanderScene : public NewScene {
public:
    /// The page has the usual marquee's tag.
    static constexpr int kMarqueeTag = 19624;

    CommanderScene();

protected:
    void onEnterTransitionFinish() override { playMenuMusic(); }
};

}  // namespace salient
