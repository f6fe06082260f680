#pragma once

#include <functional>
#include <string>

#include "engine/Render/Sprite.h"

namespace salient {

/// An effect made of numbered pictures instead of a skeleton. With an unknown name it stays empty.
class EffectAnimation : public engine::Sprite {
public:
    explicit EffectAnimation(std::string name);

    /// Plays it through, removes the sprite and calls back. An endless one never gets that far.
    void play(std::function<void()> callback = {});

private:
    std::string effect_;
};

}  // namespace salient
