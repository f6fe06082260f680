/*
 * Plans the texture pages of a manifest's images. Images are grouped by sheet, each group is
 * packed into one or more pages, and each page becomes a plist of frames beside a texture of the
 * same name. While the pages are planned, one index gathers which plist holds which frame, and it
 * is written after the last sheet.
 */
#include "tools/bake/art/Sheets.h"

#include <map>

#include "base/Json.h"
#include "tools/bake/Text.h"
#include "tools/bake/Work.h"
#include "tools/bake/art/Pages.h"

namespace bake {
namespace {

/// A page is read and held whole as soon as one of its images shows, so small pages save time and memory.
constexpr int kPageSide = 512;

// The pointers lead into the manifest, which must outlive the sheet. Both lists are filled in
// step, and a packed tile finds its image again through its index.
struct Sheet {
    std::vector<const ImageEntry*> images;
    std::vector<Tile> tiles;  ///< One for each image.
};

// Doubled braces print as single ones: a tile of 30 by 20 at 4,8 gives {{4,8},{30,20}}. Insets are
// measured against the size of the SVG, not of the tile, and may add up to exactly that size.
std::string frameEntry(const std::string& name, const ImageEntry& image, const Tile& tile) {
    std::string entry = fmt::format("    <key>{}</key><dict><key>frame</key><string>{{{{{},{}}},{{{},{}}}}}</string>",
                                    escapeXml(name), tile.x, tile.y, tile.width, tile.height);
    if (image.insets) {
        const auto [left, top, right, bottom] = *image.insets;
        base::require(left + right <= tile.svg.size.width && top + bottom <= tile.svg.size.height,
                      "{}: the insets are larger than the image", image.origin);
        entry += fmt::format("<key>insets</key><string>{{{:g}}}</string>", fmt::join(*image.insets, ","));
    }
    return entry + "</dict>\n";
}

// The texture is named without its folder: the page ui/icons-2 refers to icons-2.dds.
std::string plist(std::string_view frames, const std::string& pageName, int scale) {
    return fmt::format(R"(<?xml version="1.0" encoding="UTF-8"?>
<plist version="1.0"><dict>
  <key>frames</key><dict>
{}  </dict>
  <key>metadata</key><dict>
    <key>textureFileName</key><string>{}.dds</string>
    <key>scale</key><integer>{}</integer>
  </dict>
</dict></plist>
)",
                       frames, escapeXml(std::filesystem::path(pageName).filename().string()), scale);
}

void planSheet(Bakery& bakery, const std::string& name, Sheet sheet, std::vector<base::Json::Member>& index) {
    const ImageEntry& first = *sheet.images.front();
    // The whole sheet is packed with the scale of its first image, so the others must share it.
    for (const ImageEntry* image : sheet.images) {
        base::require(image->scale == first.scale, "{}: {} has another scale in {}", image->origin, name, first.origin);
    }
    for (int number = 1; Page & page : pack(std::move(sheet.tiles), first.scale, kPageSide)) {
        // The first page keeps the plain name, and later ones become name-2, name-3 and so on.
        const std::string pageName = number == 1 ? name : fmt::format("{}-{}", name, number);
        ++number;
        std::string frames;
        for (const Tile& tile : page.tiles) {
            const ImageEntry& image = *sheet.images[tile.index];
            // An image with several names gets one frame for each, all showing the same tile.
            for (const std::string& frame : image.names) {
                bakery.addFrame(frame, image.origin);
                frames += frameEntry(frame, image, tile);
                index.push_back({frame, pageName + ".plist"});
            }
        }
        bakery.write(pageName + ".plist", plist(frames, pageName, page.scale), first.origin);
        // The page is given away last, because the frames and the plist are made from it.
        planTexture(bakery, pageName + ".dds", std::move(page), first.origin);
    }
}

}  // namespace

void planImages(Bakery& bakery, const Manifest& manifest, const Drawings& drawings) {
    std::vector<Svg> svgs = expandAll(manifest.images, drawings);
    std::map<std::string, Sheet> sheets;
    // The iterator advances with the images, so there must be one SVG for each image, in the same
    // order.
    for (auto svg = svgs.begin(); const ImageEntry& image : manifest.images) {
        Sheet& sheet = sheets[image.sheet];
        sheet.images.push_back(&image);
        sheet.tiles.push_back({.svg = std::move(*svg++), .origin = image.origin});
    }

    std::vector<base::Json::Member> index;
    for (auto& [name, sheet] : sheets) planSheet(bakery, name, std::move(sheet), index);
    bakery.write("frames.json", base::Json::object(std::move(index)).dump(), "the index of frames");
}

}  // namespace bake
