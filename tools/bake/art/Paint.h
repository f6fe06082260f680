#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "tools/bake/Sources.h"

namespace bake {

/// Channels run from 0 to 255.
struct Color {
    double red = 0;
    double green = 0;
    double blue = 0;
    double alpha = 255;

    /// This colour moved the fraction `amount` of the way to `other`.
    Color mixed(const Color& other, double amount) const;
    std::string text() const;
};

/// The named colours of art/palette.colors.
class Palette {
public:
    explicit Palette(const Sources& sources);

    /// The colour of that name, or nullptr.
    const Color* find(std::string_view name) const;
    /// A name, #rgb, #rrggbb or #rrggbbaa. Throws on anything else.
    Color parse(std::string_view text) const;

private:
    std::map<std::string, Color, std::less<>> colors_;
};

/// Gradients are passed about as text, like every other value, and become SVG elements only where they are used.
namespace Gradient {

enum class Direction : char { Vertical = 'v', Horizontal = 'h', Diagonal = 'd', Radial = 'r' };

/// A gradient through evenly spaced colours.
std::string describe(Direction direction, const std::vector<Color>& colors);
bool isOne(std::string_view value);
std::string toSvg(std::string_view description, std::string_view id);

}  // namespace Gradient
}  // namespace bake
