/*
 * Draws the images of one manifest as a labelled contact sheet. The manifest's own path leads to
 * the content folder, from which the palette, the database and the drawings are read. Entries that
 * the filter drops go before the SVGs are expanded, so that images, SVGs and cells share one
 * index. The layout fills rows from left to right and only then knows its height, so the ground
 * with its labels is rendered after it and the pictures are pasted on top.
 */
#include "tools/bake/art/Preview.h"

#include <algorithm>

#include "tools/bake/Text.h"
#include "tools/bake/Work.h"
#include "tools/bake/art/Bitmap.h"
#include "tools/bake/art/Manifest.h"

namespace bake {
namespace {

namespace fs = std::filesystem;

/// In pixels.
constexpr int kSheetWidth = 1600;
constexpr int kGap = 10;
constexpr int kLabelHeight = 14;
constexpr int kLabelCharacterWidth = 5;

struct Cell {
    int x = 0;
    int y = 0;
    double zoom = 1;
};

// The nearest folder named art counts: /game/content/art/ui/icons.txt gives /game/content. The
// path is made canonical first, so that a relative one can be climbed up to the root, where the
// search fails.
fs::path contentFolderOf(const fs::path& manifestFile) {
    fs::path folder = fs::canonical(manifestFile).parent_path();
    while (folder.filename() != "art") {
        base::require(folder != folder.root_path(), "{} is not below a folder named art", manifestFile.string());
        folder = folder.parent_path();
    }
    return folder.parent_path();
}

std::string compose(const std::vector<ImageEntry>& images, const std::vector<Svg>& svgs, double zoom) {
    std::vector<Cell> cells;
    std::string labels;
    Cell next{kGap, kGap};
    int bottom = kGap;
    for (std::size_t index = 0; index < images.size(); ++index) {
        const Size size = svgs[index].size;
        const std::string label = fs::path(images[index].names.front()).stem().string();
        // An image wider than the 1580 pixels between the margins is shrunk to fit: at a width of
        // 3160 its zoom is at most 0.5.
        next.zoom = std::min(zoom, (kSheetWidth - 2 * kGap) / size.width);
        const int width = std::max<int>(toPixels(size.width, next.zoom), label.size() * kLabelCharacterWidth);
        // A cell that starts a row stays there even if its label is too wide, since a new row
        // would give it no more room.
        if (next.x > kGap && next.x + width > kSheetWidth) next = {kGap, bottom, next.zoom};
        const int baseline = next.y + toPixels(size.height, next.zoom) + kLabelHeight - 2;
        labels += fmt::format(R"(<text x="{}" y="{}">{}</text>)", next.x, baseline, escapeXml(label));
        bottom = std::max(bottom, baseline + kGap);
        cells.push_back(next);
        next.x += width + kGap;
    }

    const std::string ground = fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {0} {1}" )"
                                           R"(font-family="WenQuanYi Micro Hei" font-size="10" fill="#fff">)"
                                           R"(<rect width="{0}" height="{1}" fill="#6d7478"/>{2}</svg>)",
                                           kSheetWidth, bottom, labels);
    Bitmap sheet(Svg{ground, {kSheetWidth, static_cast<double>(bottom)}}, 1);
    for (std::size_t index = 0; const Cell& cell : cells) {
        sheet.paste(within(images[index].origin, [&] { return Bitmap(svgs[index], cell.zoom); }), cell.x, cell.y);
        ++index;
    }
    return sheet.toPng();
}

}  // namespace

std::string drawPreview(const fs::path& manifestFile, const PreviewOptions& options) {
    const Sources sources(contentFolderOf(manifestFile));
    const Palette palette(sources);
    Manifest manifest;
    manifest.read({manifestFile.filename().string(), manifestFile.string(), manifestFile}, palette, Database(sources));
    // An image stays if one of its names matches. An empty filter is found in every name.
    std::erase_if(manifest.images, [&](const ImageEntry& image) {
        return std::ranges::none_of(image.names,
                                    [&](const auto& name) { return name.find(options.only) != name.npos; });
    });
    return compose(manifest.images, expandAll(manifest.images, Drawings(sources, palette)), options.zoom);
}

}  // namespace bake
