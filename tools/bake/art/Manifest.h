#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "tools/bake/Database.h"
#include "tools/bake/art/Drawings.h"

namespace bake {

/// Pixels per point of interface art, which keeps it sharp on dense displays.
constexpr int kInterfaceScale = 2;

struct ImageEntry {
    std::vector<std::string> names;
    std::string origin;
    Picture picture;
    std::optional<std::array<double, 4>> insets;  ///< Left, top, right and bottom, in points.
    std::string sheet;
    int scale = kInterfaceScale;
};

struct FontEntry {
    std::vector<std::string> names;
    std::string origin;
    Picture glyph;       ///< Always has a size; lacks the parameter `text`.
    double advance = 0;  ///< In points.
    double narrowAdvance = 0;
};

/// Characters that a font must have.
struct GlyphsEntry {
    std::string font;
    std::string origin;
    std::string text;
};

/// What one or more art manifests ask for, with their loops and defaults worked out.
struct Manifest {
    std::vector<ImageEntry> images;
    std::vector<FontEntry> fonts;
    std::vector<GlyphsEntry> glyphs;

    /// Adds a file's entries. Throws an error that names the line at fault.
    void read(const Source& source, const Palette& palette, const Database& templates);
};

/// The drawing of each image, in the same order.
std::vector<Svg> expandAll(const std::vector<ImageEntry>& images, const Drawings& drawings);

}  // namespace bake
