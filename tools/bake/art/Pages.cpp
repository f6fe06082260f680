/*
 * Packs drawings into textures. pack measures the tiles in pixels, sorts them by height and sets
 * apart those too large for an ordinary page, and layInRows then gives each a page and a place on
 * it. planTexture hands the bakery a recipe text and a callback that draws the page. A tile's
 * position is that of the drawing itself, with the bleed lying outside it.
 */
#include "tools/bake/art/Pages.h"

#include <algorithm>
#include <cmath>
#include <mutex>
#include <span>

#include "engine/Render/Blocks.h"
#include "tools/bake/Work.h"
#include "tools/bake/art/Bitmap.h"

namespace bake {
namespace {

/// No image may be larger.
constexpr int kMaxSide = 4096;
/// Pixels of repeated edge round each tile, so that filtering never reaches a neighbour.
constexpr int kBleed = 2;

/// In whole blocks, so that no two tiles share one.
int padded(int pixels) {
    constexpr int kBlock = engine::Block::kSide;
    // Rounds up to whole blocks: if a block were 4 pixels wide, 30 pixels and their bleed would
    // make 34 and take up 36.
    return (pixels + 2 * kBleed + kBlock - 1) / kBlock * kBlock;
}

/// A row length that makes a small sheet roughly square.
int rowLength(std::span<const Tile> tiles, int side) {
    constexpr double kSlack = 1.3;
    double area = 0;
    int widest = 0;
    for (const Tile& tile : tiles) {
        area += padded(tile.width) * padded(tile.height);
        widest = std::max(widest, padded(tile.width));
    }
    // Not below the widest tile, which would then fit no row. Sixteen tiles padded to 36 by 36
    // have an area of 20736, whose root 144 gives a length of 187 and so five tiles to a row.
    return std::max(widest, std::min(side, static_cast<int>(std::sqrt(area) * kSlack)));
}

void layInRows(std::span<Tile> tiles, int scale, int side, std::vector<Page>& pages) {
    const int length = rowLength(tiles, side);
    int x = 0;
    int y = 0;
    for (Tile& tile : tiles) {
        // Cannot hold for the first tile, as the length covers the widest one, so pages.back() is
        // a page that this call began.
        if (x + padded(tile.width) > length) {
            x = 0;
            y = pages.back().height;
        }
        // Needs tiles sorted tallest first. Later tiles of a row are then no taller than its
        // first, so a page runs out only at the start of a row, when x is 0.
        if (&tile == tiles.data() || y + padded(tile.height) > side) {
            pages.push_back({.scale = scale});
            y = 0;
        }
        Page& page = pages.back();
        tile.x = x + kBleed;
        tile.y = y + kBleed;
        x += padded(tile.width);
        page.width = std::max(page.width, x);
        page.height = std::max(page.height, y + padded(tile.height));
        page.tiles.push_back(std::move(tile));
    }
}

std::string drawPage(const Page& page) {
    Bitmap texture(page.width, page.height);
    std::mutex textureInUse;
    inParallel(page.tiles.size(), [&](std::size_t index) {
        const Tile& tile = page.tiles[index];
        const Bitmap image = within(tile.origin, [&] { return Bitmap(tile.svg, page.scale); });
        // The lock covers just the paste into the shared texture, so the drawing of tiles can
        // overlap.
        const std::scoped_lock lock(textureInUse);
        texture.paste(image, tile.x, tile.y, kBleed);
    });
    return texture.toDds();
}

}  // namespace

std::vector<Page> pack(std::vector<Tile> tiles, int scale, int side) {
    for (std::size_t index = 0; Tile & tile : tiles) {
        tile.index = index++;
        tile.width = toPixels(tile.svg.size.width, scale);
        tile.height = toPixels(tile.svg.size.height, scale);
        base::require(padded(std::max(tile.width, tile.height)) <= kMaxSide, "{}: too large for a sheet", tile.origin);
    }
    std::ranges::stable_sort(tiles, std::greater(), &Tile::height);

    // Being stable, the partition keeps the order by height that layInRows needs.
    const std::span<Tile> oversized = std::ranges::stable_partition(
        tiles, [side](const Tile& tile) { return padded(std::max(tile.width, tile.height)) <= side; });

    std::vector<Page> pages;
    layInRows({tiles.data(), oversized.data()}, scale, side, pages);
    for (Tile& tile : oversized) layInRows({&tile, 1}, scale, kMaxSide, pages);
    return pages;
}

void planTexture(Bakery& bakery, const std::string& name, Page page, const std::string& origin) {
    std::string recipe = std::to_string(page.scale);
    for (const Tile& tile : page.tiles) recipe.append(fmt::format("\n{},{} ", tile.x, tile.y)).append(tile.svg.text);
    // The callback owns the page, so it can run after the caller's page is gone.
    bakery.make(name, recipe, origin, [page = std::move(page)] { return drawPage(page); });
}

}  // namespace bake
