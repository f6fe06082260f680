/*
 * Compresses painted pictures and checks that they stay close to the original, both when unpacked
 * in memory and when drawn by the renderer from a DDS file. Each picture is painted pixel by
 * pixel, and the same drawing path serves the original and the compressed copy, so only the
 * compression should tell them apart. A second test cuts a file short and expects an error report
 * that names it.
 */
#include "tools/bake/art/Compress.h"

#include <gtest/gtest.h>

#include <cmath>

#include "base/Error.h"
#include "base/File.h"
#include "engine/Host/Offscreen.h"
#include "engine/Render/Dds.h"
#include "engine/Render/Renderer.h"

namespace bake {
namespace {

using engine::Bitmap;
using engine::Pixel;

constexpr int kSide = 40;

// Calls pixelAt(x, y) for each pixel, row by row, so a case can describe its picture as a formula.
template <class PixelAt>
Bitmap painted(PixelAt pixelAt) {
    Bitmap picture({kSide, kSide});
    for (int y = 0; y < kSide; ++y) {
        for (int x = 0; x < kSide; ++x) picture.at(x, y) = pixelAt(x, y);
    }
    return picture;
}

// Gives the worst difference in any single channel, alpha included. The size is taken from left,
// so right must be at least as large.
int largestDifference(const Bitmap& left, const Bitmap& right) {
    int largest = 0;
    for (int y = 0; y < left.size().height; ++y) {
        for (int x = 0; x < left.size().width; ++x) {
            const Pixel a = left.at(x, y), b = right.at(x, y);
            largest =
                std::max({largest, std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b), std::abs(a.a - b.a)});
        }
    }
    return largest;
}

/// What the card makes of a picture that is stretched over white.
Bitmap shown(const engine::TexturePtr& texture) {
    // The view is three times the picture, 120 by 120. Stretching blends neighbouring pixels,
    // which brings out the colour that clear pixels lend to an edge.
    const engine::Rect view{0, 0, 3 * kSide, 3 * kSide};
    engine::Renderer renderer(view);
    renderer.fill({}, view);
    renderer.quad({}, view, texture);
    renderer.finish();
    return engine::Offscreen::capture(renderer, {3 * kSide, 3 * kSide});
}

// Sends an uncompressed picture down the same path, so that stretching and blending affect both
// sides of the comparison alike.
Bitmap shown(engine::Texture::Pixels pixels) {
    return shown(std::make_shared<engine::Texture>(std::move(pixels)));
}

TEST(Compress, ArtKeepsItsLookUnpackedAndOnTheCard) {
    // Coordinates end at 39, so x + y is at most 78. The gradient then peaks at 90 + 78 = 168 and
    // the alpha of the glow at 3 * 78 = 234, and no channel passes 255.
    const struct {
        const char* name;
        int tolerance;
        Bitmap picture;
    } cases[] = {
        {"a flat colour between two that an end can be", 1, painted([](int, int) {
             return Pixel{43, 51, 59, 255};
         })},
        {"a gradient", 5, painted([](int x, int y) { return Pixel(60 + x + y, 90 + x + y, 50 + x, 255); })},
        {"an outline", 6, painted([](int x, int y) {
             return (x + y) % 7 ? Pixel{212, 164, 55, 255} : Pixel{30, 33, 26, 255};
         })},
        {"a glow", 3, painted([](int x, int y) { return Pixel::fromStraight(255, 215, 106, 3 * (x + y)); })},
        // Clear pixels must lend the edge no dark fringe, even from a block of their own.
        {"a white shape", 1, painted([](int x, int y) {
             return x >= 12 && y > 9 ? Pixel{255, 255, 255, 255} : Pixel{};
         })},
    };
    const base::TemporaryFolder folder;
    const auto file = folder.path() / "art.dds";
    for (const auto& [name, tolerance, picture] : cases) {
        const engine::Blocks blocks = compress(picture);
        EXPECT_LE(largestDifference(blocks.expand(), picture), tolerance) << name;
        base::writeFile(file, engine::dds::encode(blocks));
        // Two more steps are allowed than in memory, since here the picture is also stretched and
        // blended.
        EXPECT_LE(largestDifference(shown(engine::Texture::read(file)), shown(picture)), tolerance + 2) << name;
    }
}

TEST(Compress, AFileCutShortIsAnErrorThatNamesItEvenAfterItWasOpened) {
    const base::TemporaryFolder folder;
    const auto file = folder.path() / "cut.dds";
    base::writeFile(file, engine::dds::encode(compress(Bitmap({kSide, kSide}))));
    // Opened while the file is still whole, so its fault can show only once the texture is drawn.
    const auto opened = std::make_shared<engine::Texture>(file);
    std::filesystem::resize_file(file, std::filesystem::file_size(file) - 1);

    const base::QuietReports quiet;
    // The first of the two expected reports comes from opening the cut file, the second from
    // drawing the texture that was opened before.
    base::guarded([&] { engine::Texture{file}; });
    shown(opened);
    const auto reports = base::takeReports();
    ASSERT_EQ(reports.size(), 2);
    for (const std::string& report : reports) EXPECT_NE(report.find("cut.dds"), std::string::npos) << report;
}

}  // namespace
}  // namespace bake
