/*
 * Reads colours from hexadecimal text and blends two of them channel by channel.
 */
#include "engine/Math/Color.h"

#include <charconv>
#include <cmath>

#include "base/Error.h"

namespace engine {

Color Color::parse(std::string_view text) {
    const bool shaped = text.starts_with('#') && (text.size() == 4 || text.size() == 7 || text.size() == 9);
    std::uint32_t value = 0;
    // Parsing stops at the first character that is no hex digit, so the end is reached only if all
    // are.
    base::require(shaped && std::from_chars(text.begin() + 1, text.end(), value, 16).ptr == text.end(),
                  "\"{}\" is not a colour", text);

    if (text.size() == 9) return rgb(static_cast<int>(value >> 8)).withAlpha(static_cast<int>(value & 255));
    const int hex = static_cast<int>(value);
    if (text.size() == 7) return rgb(hex);
    // Each digit is doubled: "#fa0" gives 255, 170, 0.
    return {(hex >> 8) * 0x11, (hex >> 4 & 15) * 0x11, (hex & 15) * 0x11};
}

Color mix(Color from, Color to, float t) {
    // Rounds to the nearest, so halfway from 0 to 255 is 128.
    const auto channel = [t](int a, int b) { return static_cast<int>(std::lround(std::lerp(a, b, t))); };
    return {channel(from.r, to.r), channel(from.g, to.g), channel(from.b, to.b), channel(from.a, to.a)};
}

}  // namespace engine
