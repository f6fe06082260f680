/*
 * Maps linear progress to eased progress through a table that holds one `In` curve for each
 * family. After `Linear`, the enum runs family by family with three forms each, so ease() splits a
 * value by division and remainder, while parseEase() counts through the same table to build one.
 * The orders of `Ease`, `kFamilies` and `Form` must therefore agree.
 */
#include "engine/Math/Ease.h"

#include <cmath>

#include "base/Error.h"
#include "engine/Math/Geometry.h"

namespace engine {
namespace {

float bounceIn(float t) {
    // Four parabolas of one steepness, each reaching a quarter of the height of the one after it.
    constexpr float kSteepness = 7.5625f;
    constexpr float kSpan = 2.75f;
    struct Hop {
        float end, middle, height;
    };
    constexpr Hop kHops[] = {{1, 0, 1}, {2, 1.5f, 0.25f}, {2.5f, 2.25f, 0.0625f}, {kSpan, 2.625f, 0.015625f}};
    // Measured back from the end: t = 0 gives left = 1, which falls in the last hop and yields
    // 0.015625 - 7.5625 * 0.04545² = 0.
    const float left = 1 - t;
    for (const Hop& hop : kHops) {
        const float offset = left - hop.middle / kSpan;
        if (left * kSpan <= hop.end) return hop.height - kSteepness * offset * offset;
    }
    return 0;
}

/// A family is given by its `In` curve; `Out` and `InOut` are mirrored from it. In the order of `Ease`.
struct Family {
    std::string_view name;
    float (*in)(float);
};
constexpr float kOvershoot = 1.70158f;
constexpr Family kFamilies[] = {
    {"quad", [](float t) { return t * t; }},
    {"sine", [](float t) { return 1 - std::cos(t * kPi / 2); }},
    {"expo", [](float t) { return std::exp2(10 * (t - 1)); }},
    {"back", [](float t) { return t * t * ((kOvershoot + 1) * t - kOvershoot); }},
    {"bounce", bounceIn},
    {"elastic", [](float t) { return std::exp2(10 * (t - 1)) * std::cos((t - 1) * 2 * kPi / 0.3f); }},
};

enum Form { In, Out, InOut, FormCount };
constexpr std::string_view kFormNames[FormCount] = {"In", "Out", "InOut"};

}  // namespace

float ease(Ease curve, float t) {
    // The exponential curve would give 2^-10 at 0, so the ends skip the curves. Times outside 0 to
    // 1 come back unclamped.
    if (curve == Ease::Linear || t <= 0 || t >= 1) return t;
    // `BackOut` is 11, so index 10 gives family 10 / 3 = 3, "back", and form 10 % 3 = 1, `Out`.
    const int index = static_cast<int>(curve) - 1;
    const auto in = kFamilies[index / FormCount].in;
    switch (index % FormCount) {
        case In: return in(t);
        case Out: return 1 - in(1 - t);
        default: return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
    }
}

Ease parseEase(std::string_view name) {
    if (name == "linear") return Ease::Linear;
    int index = 0;
    for (const Family& family : kFamilies) {
        for (const std::string_view form : kFormNames) {
            ++index;
            // The whole rest must match, so "quadInOut" is not taken for "quadIn".
            if (name.starts_with(family.name) && name.substr(family.name.size()) == form) return Ease{index};
        }
    }
    base::fail("\"{}\" is not an easing", name);
}

}  // namespace engine
