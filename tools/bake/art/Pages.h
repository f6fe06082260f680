#pragma once

#include <string>
#include <vector>

#include "tools/bake/Bakery.h"
#include "tools/bake/art/Drawings.h"

namespace bake {

/// A drawing on a page.
struct Tile {
    std::size_t index = 0;  ///< Its place in the list that was packed.
    Svg svg;
    std::string origin;
    int x = 0;  ///< In pixels, from the top left.
    int y = 0;
    int width = 0;
    int height = 0;
};

/// One texture.
struct Page {
    int scale = 1;
    int width = 0;
    int height = 0;
    std::vector<Tile> tiles;
};

/// Lays the tiles out in rows, the tallest first, on as many pages of at most `side` pixels square as they need. A
/// tile that is larger gets a page to itself. Only `svg` and `origin` are read.
std::vector<Page> pack(std::vector<Tile> tiles, int scale, int side);

/// Plans the page's picture as the DDS file `name`.
void planTexture(Bakery& bakery, const std::string& name, Page page, const std::string& origin);

}  // namespace bake
