/*
 * Expands block-compressed pictures into bitmaps. A block stores two end colours and two end
 * alphas, plus a small index for each pixel into the palettes that colors() and alphas()
 * interpolate from those ends. The constructor checks that the blocks exactly cover the size, and
 * expandRows() relies on this when it finds the first block of a strip and paints onwards from
 * there, left to right and downwards.
 */
#include "engine/Render/Blocks.h"

#include <cstring>

#include "base/Error.h"

namespace engine {
namespace {

/// `step` of `steps` of the way from one end to the other.
std::uint8_t between(int from, int to, int step, int steps) {
    return static_cast<std::uint8_t>((from * (steps - step) + to * step) / steps);
}

Block::Rgb widened(std::uint16_t color) {
    const auto channel = [color](int shift, int bits) {
        const int value = color >> shift & ((1 << bits) - 1);
        // Repeats the top bits at the bottom, so that the full range is reached: of 5 bits, 31
        // becomes 248 | 7 = 255 and 0 stays 0.
        return static_cast<std::uint8_t>(value << (8 - bits) | value >> (2 * bits - 8));
    };
    return {channel(11, 5), channel(5, 6), channel(0, 5)};
}

void paint(const Block& block, Bitmap& bitmap, int left, int top) {
    const auto colors = block.colors();
    const auto pixel = [&colors](std::uint32_t choice, std::uint8_t alpha) {
        const auto [r, g, b] = colors[choice & 3];
        return Pixel::fromStraight(r, g, b, alpha);
    };
    std::uint64_t alphaChoices = 0;
    // On a little-endian machine the first byte lands lowest, which puts the first pixel's choice
    // in the lowest three bits, as the shifts below expect.
    std::memcpy(&alphaChoices, block.alphaChoices.data(), block.alphaChoices.size());

    // Most blocks are equally opaque all over, so that each pixel is one of four.
    if (alphaChoices == 0) {
        // With every choice 0, each pixel has the first end alpha, so alpha is multiplied in four
        // times rather than once for each pixel.
        std::array<Pixel, 4> all;
        for (std::uint32_t choice = 0; choice < all.size(); ++choice) all[choice] = pixel(choice, block.alphaEnds[0]);
        for (int row = 0; row < Block::kSide; ++row) {
            Pixel* out = &bitmap.at(left, top + row);
            for (int i = row * Block::kSide; i < (row + 1) * Block::kSide; ++i) {
                *out++ = all[block.colorChoices >> 2 * i & 3];
            }
        }
        return;
    }
    const auto alphas = block.alphas();
    for (int i = 0; i < Block::kPixels; ++i) {
        // Two bits choose the colour and three the alpha; pixel() masks off the colour bits of
        // later pixels.
        bitmap.at(left + i % Block::kSide, top + i / Block::kSide) =
            pixel(block.colorChoices >> 2 * i, alphas[alphaChoices >> 3 * i & 7]);
    }
}

}  // namespace

std::array<std::uint8_t, 8> Block::alphas() const {
    const auto [first, second] = alphaEnds;
    std::array<std::uint8_t, 8> all{first, second, 0, 0, 0, 0, 0, 255};
    // The order of the ends selects the palette. Ends 70 and 0 give six values between them,
    // starting with 60, and overwrite the last two entries. Ends 0 and 50 give four, 10 to 40, and
    // leave 0 and 255 in place.
    const int steps = first > second ? 7 : 5;
    for (int step = 1; step < steps; ++step) all[step + 1] = between(first, second, step, steps);
    return all;
}

std::array<Block::Rgb, 4> Block::colors() const {
    std::array<Rgb, 4> all{widened(colorEnds[0]), widened(colorEnds[1])};
    for (std::size_t channel = 0; channel < all[0].size(); ++channel) {
        // Entry 2 lies a third of the way to the second end and entry 3 two thirds: ends 0 and 255
        // give 85 and 170.
        for (const int step : {1, 2}) all[step + 1][channel] = between(all[0][channel], all[1][channel], step, 3);
    }
    return all;
}

Blocks::Blocks(PixelSize size, std::vector<Block> blocks) : size_(size), blocks_(std::move(blocks)) {
    // Uses the member, as the parameter `blocks` is already moved from.
    base::require(canCover(size) && blocks_.size() == countFor(size), "{} blocks do not make {}x{} pixels",
                  blocks_.size(), size.width, size.height);
}

bool Blocks::canCover(PixelSize size) {
    return size.isPossible() && size.width % Block::kSide == 0 && size.height % Block::kSide == 0;
}

std::size_t Blocks::countFor(PixelSize size) {
    // Widened before multiplying; the division leaves no remainder for sizes that pass canCover().
    return static_cast<std::size_t>(size.width) * size.height / Block::kPixels;
}

// Both `top` and `count` must be multiples of the block side, and the strip must lie within the
// picture; neither is checked here.
Bitmap Blocks::expandRows(int top, int count) const {
    Bitmap bitmap({size_.width, count});
    // Skips the blocks that make up the rows above `top`.
    const Block* next = &blocks_[countFor({size_.width, top})];
    for (int row = 0; row < count; row += Block::kSide) {
        for (int left = 0; left < size_.width; left += Block::kSide) paint(*next++, bitmap, left, row);
    }
    return bitmap;
}

}  // namespace engine
