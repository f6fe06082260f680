#include "tools/bake/art/Compress.h"

#include <gtest/gtest.h>

#include <cmath>

#include "base/Error.h"
#include "base/File.h"
#include "engine/Host/Offscreen.h"
#include "engine/Render/Renderer.h"

namespace bake {
namespace {

using engine::Bitmap;
using engine::DdsFile;
using engine::Pixel;

/// More than one strip of a file, and not a whole number of them.
constexpr int kSide = 40;

template <class PixelAt>
Bitmap painted(PixelAt pixelAt) {
    Bitmap picture({kSide, kSide});
    for (int y = 0; y < kSide; ++y) {
        for (int x = 0; x < kSide; ++x) picture.at(x, y) = pixelAt(x, y);
    }
    return picture;
}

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
Bitmap shown(const engine::TexturePtr& texture, const engine::TextureArea& area = {}) {
    const engine::Rect view{0, 0, 3 * kSide, 3 * kSide};
    engine::Renderer renderer(view);
    renderer.fill({}, view);
    renderer.quad({}, view, texture, area);
    renderer.finish();
    return engine::Offscreen::capture(renderer, {3 * kSide, 3 * kSide});
}

Bitmap shown(engine::Texture::Pixels pixels, const engine::TextureArea& area = {}) {
    return shown(std::make_shared<engine::Texture>(std::move(pixels)), area);
}

TEST(Compress, ArtKeepsItsLookUnpackedAndOnTheCard) {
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
        base::writeFile(file, DdsFile::encode(blocks));
        EXPECT_LE(largestDifference(shown(engine::Texture::read(file)), shown(picture)), tolerance + 2) << name;
    }
}

TEST(Compress, ALargePictureLooksTheSameInBands) {
    Bitmap picture({2048, 600});
    for (int y = 0; y < picture.size().height; ++y) {
        for (int x = 0; x < picture.size().width; ++x) picture.at(x, y) = Pixel(y % 64 * 4, y / 3, x / 8, 255);
    }
    const base::TemporaryFolder folder;
    const auto file = folder.path() / "large.dds";
    base::writeFile(file, DdsFile::encode(compress(picture)));
    const auto banded = std::make_shared<engine::Texture>(file);
    ASSERT_GT(banded->bands().size(), 1);

    const engine::TextureArea whole, upsideDown{0.2f, 0.9f, 0.7f, 0.1f}, enlargedSeam{0, 0.205f, 1, 0.22f};
    for (const auto& area : {whole, upsideDown, enlargedSeam}) {
        EXPECT_LE(largestDifference(shown(banded, area), shown(engine::Texture::read(file), area)), 2) << area.top;
    }
}

TEST(Compress, AFileCutShortIsAnErrorThatNamesItEvenAfterItWasOpened) {
    const base::TemporaryFolder folder;
    const auto file = folder.path() / "cut.dds";
    base::writeFile(file, DdsFile::encode(compress(Bitmap({kSide, kSide}))));
    const auto opened = DdsFile::open(file);
    std::filesystem::resize_file(file, std::filesystem::file_size(file) - 1);

    const base::QuietReports quiet;
    base::guarded([&] { DdsFile::open(file); });
    shown(*opened);
    const auto reports = base::takeReports();
    ASSERT_EQ(reports.size(), 2);
    for (const std::string& report : reports) EXPECT_NE(report.find("cut.dds"), std::string::npos) << report;
}

}  // namespace
}  // namespace bake
