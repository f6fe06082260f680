#pragma once

#include "engine/Skeleton/Skeleton.h"

namespace salient {

/// The shield aura of a unit that an obstacle protects. Add it to the unit.
class BuffEff : public engine::Skeleton {
public:
    BuffEff() : Skeleton("res/ui_animation/shield.json", kScale) {
        setPosition(kPosition);
        setAnimation("up", true);
    }

private:
    static constexpr float kScale = 0.8f;
    static constexpr engine::Vec2 kPosition{0, -20};
};

}  // namespace salient
