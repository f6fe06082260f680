#pragma once

#include <memory>
#include <string>

#include "tools/bake/art/Drawings.h"

using cairo_surface_t = struct _cairo_surface;

namespace bake {

/// The whole pixels that a length in points takes.
int toPixels(double points, double scale);

/// Pixels in memory, transparent at first.
class Bitmap {
public:
    Bitmap(int width, int height);
    /// Rasterises a drawing at `scale` pixels per point.
    Bitmap(const Svg& svg, double scale);

    /// Draws `other` with its top left corner at (x, y), repeating its edge pixels `bleed` pixels outwards.
    void paste(const Bitmap& other, int x, int y, int bleed = 0);

    std::string toPng() const;
    /// In blocks; the sides must be multiples of four.
    std::string toDds() const;

private:
    std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)> surface_;
};

}  // namespace bake
