#pragma once

#include <string_view>

namespace engine {

/// How a change is spread over its time. `In` starts slowly, `Out` ends slowly; `Back` overshoots.
enum class Ease {
    Linear,
    QuadIn,
    QuadOut,
    QuadInOut,
    SineIn,
    SineOut,
    SineInOut,
    ExpoIn,
    ExpoOut,
    ExpoInOut,
    BackIn,
    BackOut,
    BackInOut,
    BounceIn,
    BounceOut,
    BounceInOut,
    ElasticIn,
    ElasticOut,
    ElasticInOut,
};

/// The progress at time `t`, both from 0 to 1. The ends are exact.
float ease(Ease curve, float t);

/// The curve of a name in a resource file: "linear", "sineIn", "backOut", "quadInOut", ... Throws on any other.
Ease parseEase(std::string_view name);

}  // namespace engine
