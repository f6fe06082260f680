/*
 * Handles the colours of the art and the text forms in which expressions pass them on. The palette
 * fills its names from the .colors files, and parse turns a name or hex digits into a Color whose
 * channels run from 0 to 255. A gradient travels as a single text, which describe makes, isOne
 * recognises and toSvg turns into an SVG element.
 */
#include "tools/bake/art/Paint.h"

#include <algorithm>
#include <cmath>

#include "tools/bake/Script.h"
#include "tools/bake/Text.h"
#include "tools/bake/Work.h"

namespace bake {

Color Color::mixed(const Color& other, double amount) const {
    // Alpha is blended too. With 0 here and 255 in the other colour, an amount of 0.2 gives 51. An
    // amount outside 0 to 1 can leave the range of a channel, which text() clamps.
    return {std::lerp(red, other.red, amount), std::lerp(green, other.green, amount),
            std::lerp(blue, other.blue, amount), std::lerp(alpha, other.alpha, amount)};
}

std::string Color::text() const {
    const auto byte = [](double channel) { return std::lround(std::clamp(channel, 0.0, 255.0)); };
    return fmt::format("#{:02x}{:02x}{:02x}{:02x}", byte(red), byte(green), byte(blue), byte(alpha));
}

Palette::Palette(const Sources& sources) {
    for (const Source& source : sources.list("art", ".colors")) {
        for (const Line& line : readScript(source)) {
            within(line.origin, [&] {
                base::require(line.words.size() == 2, "expected NAME COLOUR");
                // parse looks among the colours read so far, so a line may use a name defined
                // before it. A second definition of a name is refused.
                base::require(colors_.emplace(line.words[0], parse(line.words[1])).second,
                              "the colour {} is already defined", line.words[0]);
            });
        }
    }
}

const Color* Palette::find(std::string_view name) const {
    const auto found = colors_.find(name);
    return found == colors_.end() ? nullptr : &found->second;
}

Color Palette::parse(std::string_view text) const {
    if (const Color* named = find(text)) return *named;
    const bool isHex = text.starts_with('#') && text.find_first_not_of("0123456789abcdefABCDEF", 1) == text.npos;
    base::require(isHex && (text.size() == 4 || text.size() == 7 || text.size() == 9), "\"{}\" is not a colour", text);

    std::string digits(text.substr(1));
    // The short form doubles each digit, so #f80 becomes ff8800, and missing alpha becomes ff,
    // which is opaque. There are then always eight digits, with red in the top byte.
    if (digits.size() == 3) digits = fmt::format("{0}{0}{1}{1}{2}{2}", digits[0], digits[1], digits[2]);
    if (digits.size() == 6) digits += "ff";
    const unsigned long value = std::stoul(digits, nullptr, 16);
    const auto channel = [&](int shift) { return static_cast<double>((value >> shift) & 0xff); };
    return {channel(24), channel(16), channel(8), channel(0)};
}

namespace Gradient {
namespace {

constexpr std::string_view kPrefix = "gradient:";

std::string_view geometry(Direction direction) {
    switch (direction) {
        case Direction::Vertical: return R"(x2="0" y2="1")";
        case Direction::Diagonal: return R"(x1=".2" x2=".7" y2="1")";
        // SVG runs a linear gradient from left to right and centres a radial one by default, so
        // neither needs attributes.
        case Direction::Horizontal:
        case Direction::Radial: break;
    }
    return "";
}

}  // namespace

std::string describe(Direction direction, const std::vector<Color>& colors) {
    // The enumerator's value is itself a character, which toSvg casts back to a Direction.
    std::string description = fmt::format("{}{}", kPrefix, static_cast<char>(direction));
    for (const Color& color : colors) description += ":" + color.text();
    return description;
}

bool isOne(std::string_view value) {
    return value.starts_with(kPrefix);
}

// Cuts the prefix off without testing for it, so isOne must hold for the description.
std::string toSvg(std::string_view description, std::string_view id) {
    const auto fields = split(description.substr(kPrefix.size()), ':');
    const auto direction = static_cast<Direction>(fields[0].at(0));
    std::string stops;
    for (std::size_t index = 1; index < fields.size(); ++index) {
        // Spaces the stops evenly, three colours at 0, 0.5 and 1. The divisor is one less than the
        // number of colours, so there must be at least two.
        stops +=
            fmt::format(R"(<stop offset="{:g}" stop-color="{}"/>)", (index - 1.0) / (fields.size() - 2), fields[index]);
    }
    return fmt::format(R"(<{0}Gradient id="{1}" {2}>{3}</{0}Gradient>)",
                       direction == Direction::Radial ? "radial" : "linear", id, geometry(direction), stops);
}

}  // namespace Gradient
}  // namespace bake
