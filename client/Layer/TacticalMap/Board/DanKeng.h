#pragma once

#include "client/Com/Engine.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {

/// The crater of a shell, a wreck or an oil drum. It goes by itself after a while.
class DanKeng : public engine::Skeleton {
public:
    /// Takes its place and depth from the position of what was hit; add it to the board.
    explicit DanKeng(Vec2 hit) : Skeleton("res/effects/dankeng.json") {
        setPosition(hit + kLift);
        setZ(static_cast<int>(hit.y));
        setAnimation("dankeng");
        run(act::sequence({act::delay(kLifeSeconds), act::removeSelf()}));
    }

private:
    static constexpr Vec2 kLift{0, 50};
    static constexpr float kLifeSeconds = 8;
};

}  // namespace salient
