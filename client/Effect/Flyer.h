#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "client/Com/Constant.h"
#include "client/Com/Engine.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {

struct SkeletonCue;

/// A projectile.
class Flyer : public engine::Skeleton {
public:
    static constexpr float kFlightSeconds = 0.4f;

    /// `id` is a skill's column `flyer`: "path,animation". `isright` is for a unit of the right side, which faces left.
    Flyer(std::string_view id, bool isright);

    /// The kind of flight that a skill's column `flightPath` asks for.
    static Constant::Flyer kindOf(std::optional<int> flightPath);

    /// Flies between two points of its parent and calls back on arrival.
    void launch(Vec2 from, Vec2 to, Constant::Flyer flytype, std::function<void()> callback);

private:
    Flyer(const SkeletonCue& cue, bool isright);
    Action flight(Vec2 to, Constant::Flyer flytype);
};

}  // namespace salient
