/*
 * Turns each font of a manifest into a text description of its glyphs and a DDS texture that holds
 * them. The characters asked for are gathered first, then each is expanded from the font's one
 * drawing, and all must fit a single page. Packing can reorder the tiles, so a tile's index is
 * what leads back to its character when the description is written. Both results are planned once
 * for each name of the font.
 */
#include "tools/bake/art/Fonts.h"

#include <algorithm>
#include <set>

#include "base/Utf8.h"
#include "tools/bake/Work.h"
#include "tools/bake/art/Bitmap.h"
#include "tools/bake/art/Pages.h"

namespace bake {
namespace {

/// What every graphics card takes.
constexpr int kFontPageSide = 2048;

bool isNamed(const FontEntry& font, const std::string& name) {
    return std::ranges::count(font.names, name) > 0;
}

std::u32string charactersOf(const FontEntry& font, const Manifest& manifest) {
    // The space is put in even when no line asks for it, so the set is never empty and the page
    // has a first tile for describe to measure.
    std::set<char32_t> characters{U' '};
    for (const GlyphsEntry& glyphs : manifest.glyphs) {
        if (!isNamed(font, glyphs.font)) continue;
        for (const char32_t character : base::Utf8::decode(glyphs.text)) characters.insert(character);
    }
    return {characters.begin(), characters.end()};
}

Page packGlyphs(const FontEntry& font, std::u32string_view characters, const Drawings& drawings) {
    std::vector<Tile> tiles(characters.size());
    inParallel(tiles.size(), [&](std::size_t index) {
        // Works on a copy, because the calls share the font's picture and may run at once.
        Picture picture = font.glyph;
        picture.parameters["text"] = base::Utf8::encode(characters.substr(index, 1));
        tiles[index] = {.svg = within(font.origin, [&] { return drawings.expand(picture); }), .origin = font.origin};
    });
    std::vector<Page> pages = pack(std::move(tiles), kInterfaceScale, kFontPageSide);
    base::require(pages.size() == 1, "{}: {} characters do not fit one page", font.origin, characters.size());
    return std::move(pages.front());
}

std::string describe(const FontEntry& font, std::u32string_view characters, const Page& page,
                     const std::filesystem::path& texture) {
    // pack puts the tallest tile first, so this height covers every glyph.
    const int height = page.tiles.front().height;
    std::string text = fmt::format("info face=\"{}\" size={} unicode=1\n", texture.stem().string(), height);
    text += fmt::format("common lineHeight={0} base={0} scaleW={1} scaleH={2} pages=1 scale={3}\n", height, page.width,
                        page.height, page.scale);
    text += fmt::format("page id=0 file=\"{}\"\nchars count={}\n", texture.filename().string(), page.tiles.size());
    for (const Tile& tile : page.tiles) {
        const std::uint32_t code = characters[tile.index];
        const int advance = toPixels(code < 0x80 ? font.narrowAdvance : font.advance, page.scale);
        // The offset centres the glyph in its advance and is negative when the glyph is wider: a
        // tile of 40 pixels with an advance of 24 starts at -8.
        text += fmt::format("char id={} x={} y={} width={} height={} xoffset={} yoffset=0 xadvance={} page=0\n", code,
                            tile.x, tile.y, tile.width, tile.height, (advance - tile.width) / 2, advance);
    }
    return text;
}

}  // namespace

void planBitmapFonts(Bakery& bakery, const Manifest& manifest, const Drawings& drawings) {
    for (const GlyphsEntry& glyphs : manifest.glyphs) {
        base::require(std::ranges::any_of(manifest.fonts, [&](const auto& font) { return isNamed(font, glyphs.font); }),
                      "{}: there is no font {}", glyphs.origin, glyphs.font);
    }
    for (const FontEntry& font : manifest.fonts) {
        const std::u32string characters = charactersOf(font, manifest);
        const Page page = packGlyphs(font, characters, drawings);
        for (const std::string& name : font.names) {
            // The description holds the texture's file name, so it is written anew for each name,
            // though the page is the same.
            const auto texture = std::filesystem::path(name).replace_extension(".dds");
            bakery.write(name, describe(font, characters, page, texture), font.origin);
            planTexture(bakery, texture.generic_string(), page, font.origin);
        }
    }
}

}  // namespace bake
