/*
 * Offers the functions that expressions can call, among them colour shades, gradients, arithmetic
 * and the picking of text. callFunction finds the name in a table and hands over a Call, which
 * reads the text arguments as numbers or colours when a function asks for them. Results go back as
 * text: computed numbers mostly through numberText, colours as hex digits and gradients in the
 * form that Gradient::describe gives.
 */
#include "tools/bake/art/Functions.h"

#include <cmath>
#include <map>
#include <numbers>

#include "base/Error.h"
#include "base/Random.h"
#include "base/Utf8.h"
#include "tools/bake/Text.h"

namespace bake {
namespace {

/// Shadows lean to a cool dark and highlights to a warm light, which keeps flat colours from turning muddy.
constexpr Color kShadow{14, 14, 22};
constexpr Color kLight{255, 250, 228};
constexpr double kDefaultShade = 0.3;
constexpr double kRadiansPerDegree = std::numbers::pi / 180;
// Equals kNarrowShare, the default for bitmap fonts, so ems agrees with such fonts on the width of
// characters below 0x80.
constexpr double kAsciiWidth = 0.6;

// Borrows the arguments and the palette, so it must not outlive the call to callFunction.
struct Call {
    const std::vector<std::string>& arguments;
    const Palette& palette;

    const std::string& text(std::size_t index) const {
        base::require(index < arguments.size(), "an argument is missing");
        return arguments[index];
    }
    double number(std::size_t index) const { return toNumber(text(index)); }
    double numberOr(std::size_t index, double fallback) const {
        return index < arguments.size() ? number(index) : fallback;
    }
    std::size_t count(std::size_t index) const {
        // Checked before the cast, as a double of -1 or less has no defined value as an unsigned
        // integer. A fraction is cut off, so 2.7 counts as 2.
        base::require(number(index) >= 0, "{} is negative", text(index));
        return static_cast<std::size_t>(number(index));
    }
    Color color(std::size_t index) const { return palette.parse(text(index)); }
};

std::string gradient(Gradient::Direction direction, const Call& call) {
    // Two colours are required, which toSvg relies on to space the stops. Further arguments add
    // more stops.
    std::vector<Color> colors{call.color(0), call.color(1)};
    while (colors.size() < call.arguments.size()) colors.push_back(call.color(colors.size()));
    return Gradient::describe(direction, colors);
}

std::string lit(const Call& call) {
    const Color color = call.color(0);
    return Gradient::describe(Gradient::Direction::Diagonal,
                              {color.mixed(kLight, 0.28), color, color.mixed(kShadow, 0.26)});
}

std::string alpha(const Call& call) {
    Color color = call.color(0);
    // Scales the alpha that the colour already has: 0.5 turns 128 into 64. A result above 255 is
    // cut to 255 by text().
    color.alpha *= call.number(1);
    return color.text();
}

std::string ems(const Call& call) {
    double width = 0;
    for (const char32_t character : base::Utf8::decode(call.text(0))) width += character < 0x80 ? kAsciiWidth : 1;
    return numberText(width);
}

std::string character(const Call& call) {
    const std::u32string text = base::Utf8::decode(call.text(0));
    // Counts decoded characters from 0, not bytes, and gives an empty text past the end instead of
    // failing.
    return call.count(1) < text.size() ? base::Utf8::encode(text.substr(call.count(1), 1)) : "";
}

std::string noise(const Call& call) {
    constexpr double kSeedsPerUnit = 1000;
    // The input becomes a seed in steps of a thousandth, so 1.0002 and 1.0004 both use seed 1000
    // and give the same number.
    return numberText(base::Random(std::llround(call.number(0) * kSeedsPerUnit)).real());
}

using Direction = Gradient::Direction;

// pick counts its choices from 0 after the selector, so pick(1, a, b) reads argument 2 and gives
// b. pad fills with zeros on the left: 7 padded to 3 becomes 007, and a longer text stays whole.
// Angles are in degrees.
const std::map<std::string_view, std::string (*)(const Call&)> kFunctions = {
    {"dark", [](const Call& c) { return c.color(0).mixed(kShadow, c.numberOr(1, kDefaultShade)).text(); }},
    {"light", [](const Call& c) { return c.color(0).mixed(kLight, c.numberOr(1, kDefaultShade)).text(); }},
    {"mix", [](const Call& c) { return c.color(0).mixed(c.color(1), c.numberOr(2, 0.5)).text(); }},
    {"alpha", alpha},
    {"lit", lit},
    {"vertical", [](const Call& c) { return gradient(Direction::Vertical, c); }},
    {"horizontal", [](const Call& c) { return gradient(Direction::Horizontal, c); }},
    {"radial", [](const Call& c) { return gradient(Direction::Radial, c); }},
    {"min", [](const Call& c) { return numberText(std::min(c.number(0), c.number(1))); }},
    {"max", [](const Call& c) { return numberText(std::max(c.number(0), c.number(1))); }},
    {"abs", [](const Call& c) { return numberText(std::abs(c.number(0))); }},
    {"floor", [](const Call& c) { return numberText(std::floor(c.number(0))); }},
    {"sin", [](const Call& c) { return numberText(std::sin(c.number(0) * kRadiansPerDegree)); }},
    {"cos", [](const Call& c) { return numberText(std::cos(c.number(0) * kRadiansPerDegree)); }},
    {"noise", noise},
    {"len", [](const Call& c) { return std::to_string(base::Utf8::length(c.text(0))); }},
    {"ems", ems},
    {"char", character},
    {"pick", [](const Call& c) { return c.text(c.count(0) + 1); }},
    {"pad", [](const Call& c) { return fmt::format("{:0>{}}", c.text(0), c.count(1)); }},
};

}  // namespace

// Ten significant digits hide rounding noise, so 0.1 + 0.2 prints as 0.3, and a whole number gets
// no decimal point. From 1e10 on, the text turns to exponent form.
std::string numberText(double number) {
    return fmt::format("{:.10g}", number);
}

std::string callFunction(std::string_view name, const std::vector<std::string>& arguments, const Palette& palette) {
    const auto found = kFunctions.find(name);
    base::require(found != kFunctions.end(), "there is no function {}", name);
    return found->second({arguments, palette});
}

}  // namespace bake
