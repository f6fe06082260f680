#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/Math/Color.h"
#include "engine/Math/Geometry.h"

namespace engine {

/// What a particle system emits and how its particles live. docs/particles.md explains each member.
struct ParticleSettings {
    /// Any value within `spread` of `middle`.
    struct Range {
        float middle = 0;
        float spread = 0;
    };

    /// Throws an error that names the file if it is missing or malformed.
    static ParticleSettings load(std::string_view file);
    /// Weather that falls from the node, the middle of an area's upper edge, through that area.
    static ParticleSettings rain(Size area);
    static ParticleSettings snow(Size area);

    std::string image;
    int count = 50;
    std::optional<float> duration;
    std::optional<float> rate;
    Range life{1};

    Vec2 area;
    Range angle{90};
    Range speed;
    Vec2 gravity;

    Range size{16};
    std::optional<float> endSize;
    float stretch = 1;
    std::optional<Range> spin;
    bool align = false;

    Color color;
    std::optional<Color> endColor;
    float colorSpread = 0;
    bool add = false;
    bool trail = false;
};

}  // namespace engine
