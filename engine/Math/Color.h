#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

/// Red, green, blue and opacity, each from 0 to 255, not premultiplied.
struct Color {
    std::uint8_t r = 255;
    std::uint8_t g = 255;
    std::uint8_t b = 255;
    std::uint8_t a = 255;

    constexpr Color() = default;
    constexpr Color(int r, int g, int b, int a = 255) : r(channel(r)), g(channel(g)), b(channel(b)), a(channel(a)) {}
    static constexpr Color rgb(int hex) { return {hex >> 16 & 255, hex >> 8 & 255, hex & 255}; }
    /// From "#rgb", "#rrggbb" or "#rrggbbaa". Throws on anything else.
    static Color parse(std::string_view text);

    constexpr Color withAlpha(int alpha) const { return {r, g, b, alpha}; }
    /// Tinting: channel by channel, with 255 as one.
    constexpr Color operator*(Color o) const { return {r * o.r / 255, g * o.g / 255, b * o.b / 255, a * o.a / 255}; }
    constexpr bool operator==(const Color&) const = default;

    static const Color White, Black, Clear;

private:
    static constexpr std::uint8_t channel(int value) { return value < 0 ? 0 : value > 255 ? 255 : value; }
};

inline constexpr Color Color::White{255, 255, 255};
inline constexpr Color Color::Black{0, 0, 0};
inline constexpr Color Color::Clear{0, 0, 0, 0};

Color mix(Color from, Color to, float t);

}  // namespace engine
