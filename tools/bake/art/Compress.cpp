/*
 * Fits each square of pixels with a block that holds two end alphas, two end colours and, for each
 * pixel, a choice among the values between them. Alpha and colour are fitted apart and joined at
 * the end. Both work by trial: candidate ends become an Attempt, which picks the nearest choice
 * per pixel and sums the errors, and the attempt with the least error stays. Colour tries ends
 * around the mean first, then a line through the colours that is refined from its own choices.
 */
#include "tools/bake/art/Compress.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <limits>

namespace bake {
namespace {

using engine::Block;
using engine::Pixel;

/// A colour that is not multiplied by alpha, or a difference of two. Channels run from 0 to 255.
struct Rgb {
    float r = 0, g = 0, b = 0;

    Rgb operator+(Rgb other) const { return {r + other.r, g + other.g, b + other.b}; }
    Rgb operator-(Rgb other) const { return {r - other.r, g - other.g, b - other.b}; }
    Rgb operator*(float factor) const { return {r * factor, g * factor, b * factor}; }
    float dot(Rgb other) const { return r * other.r + g * other.g + b * other.b; }
};

/// A pixel's colour, and how much it matters.
struct Sample {
    Rgb color;
    float weight = 0;
};

using Samples = std::array<Sample, Block::kPixels>;
using Alphas = std::array<std::uint8_t, Block::kPixels>;

/// A way to fill half of a block, and the sum of its squared errors.
struct Attempt {
    Block block;
    float error = std::numeric_limits<float>::infinity();

    void keepIfBetter(const Attempt& other) {
        if (other.error < error) *this = other;
    }
};

/// A clear pixel beside a visible one takes its colour, since the card blends the two when it samples between them.
Sample sampleAt(const engine::Bitmap& picture, int x, int y) {
    constexpr float kLeastWeight = 0.02f;
    const auto [width, height] = picture.size();
    const int own = picture.at(x, y).a;
    const int reach = own == 0 ? 1 : 0;
    Rgb sum;
    float alpha = 0;
    for (int row = std::max(y - reach, 0); row <= std::min(y + reach, height - 1); ++row) {
        for (int column = std::max(x - reach, 0); column <= std::min(x + reach, width - 1); ++column) {
            const Pixel pixel = picture.at(column, row);
            sum = sum + Rgb(pixel.r, pixel.g, pixel.b);
            alpha += pixel.a;
        }
    }
    // Clear with clear surroundings: weight 0 lets the fit ignore the pixel.
    if (alpha == 0) return {};
    // Dividing by alpha undoes the multiplication: red 64 at alpha 128 becomes 127.5. Its weight
    // is about 0.25, the square of its opacity, as errors are squared too. A clear pixel that
    // borrowed a colour gets 0.02.
    const float share = own / 255.0f;
    return {sum * (255 / alpha), std::max(share * share, kLeastWeight)};
}

// Alpha

Attempt withAlphaEnds(const Alphas& alphas, std::uint8_t first, std::uint8_t second) {
    Attempt attempt{{.alphaEnds = {first, second}}, 0};
    const auto offered = attempt.block.alphas();
    std::uint64_t choices = 0;
    for (int i = 0; i < Block::kPixels; ++i) {
        const auto miss = [wanted = alphas[i]](int alpha) { return (alpha - wanted) * (alpha - wanted); };
        const auto best = std::ranges::min_element(offered, {}, miss);
        // Three bits for each pixel, the first pixel lowest: the choice of pixel 5 starts at bit
        // 15.
        choices |= static_cast<std::uint64_t>(best - offered.begin()) << 3 * i;
        attempt.error += miss(*best);
    }
    std::memcpy(attempt.block.alphaChoices.data(), &choices, attempt.block.alphaChoices.size());
    return attempt;
}

Block fitAlphas(const Alphas& alphas) {
    const auto [least, most] = std::ranges::minmax(alphas);
    if (least == most) return {.alphaEnds = {least, most}};

    // In the other order of the ends, clear and opaque come free.
    std::uint8_t low = 255, high = 0;
    for (const std::uint8_t alpha : alphas) {
        if (alpha != 0) low = std::min(low, alpha);
        if (alpha != 255) high = std::max(high, alpha);
    }
    // With the larger end first the block offers eight steps. For alphas 0, 100, 120 and 255 the
    // second attempt takes 100 and 120 as ends and still has 0 and 255 exactly.
    Attempt best = withAlphaEnds(alphas, most, least);
    // When only 0 and 255 occur, low stays above high, and the first attempt already meets both.
    if (low <= high) best.keepIfBetter(withAlphaEnds(alphas, low, high));
    return best.block;
}

// Colour

/// The ends of one channel whose colour a third of the way lies nearest to each value: finer than an end alone can.
using FlatEnds = std::array<std::array<int, 2>, 256>;

FlatEnds findFlatEnds(int bits) {
    // Cards round in different ways, which matters less the closer the ends are.
    constexpr float kCostOfDistance = 0.03f;
    // Repeats the top bits at the bottom, so that 31 of five bits becomes 255 and not 248.
    const auto widened = [bits](int value) { return value << (8 - bits) | value >> (2 * bits - 8); };
    FlatEnds ends;
    for (int value = 0; value < std::ssize(ends); ++value) {
        float least = std::numeric_limits<float>::infinity();
        for (int first = 0; first < 1 << bits; ++first) {
            for (int second = std::max(first - 3, 0); second < std::min(first + 4, 1 << bits); ++second) {
                const int from = widened(first), to = widened(second);
                // For value 5 with five bits, ends 1 and 0 widen to 8 and 0, and (2 * 8 + 0) / 3
                // is 5, where an end alone offers only 0 or 8.
                const float cost = std::abs((2 * from + to) / 3 - value) + kCostOfDistance * std::abs(from - to);
                if (cost >= least) continue;
                least = cost;
                ends[value] = {first, second};
            }
        }
    }
    return ends;
}

using Ends = std::array<std::uint16_t, 2>;

std::uint16_t packed(int r, int g, int b) {
    return static_cast<std::uint16_t>(r << 11 | g << 5 | b);
}

int nearest(float channel, int most) {
    return static_cast<int>(std::clamp(channel, 0.0f, 255.0f) * most / 255 + 0.5f);
}

Ends endsAt(Rgb first, Rgb second) {
    const auto end = [](Rgb color) { return packed(nearest(color.r, 31), nearest(color.g, 63), nearest(color.b, 31)); };
    return {end(first), end(second)};
}

Ends endsAround(Rgb color) {
    static const FlatEnds five = findFlatEnds(5), six = findFlatEnds(6);
    const auto r = five[nearest(color.r, 255)], g = six[nearest(color.g, 255)], b = five[nearest(color.b, 255)];
    return {packed(r[0], g[0], b[0]), packed(r[1], g[1], b[1])};
}

Attempt withColorEnds(const Samples& samples, Ends ends) {
    // Some cards read the other order as a block with holes.
    Attempt attempt{{.colorEnds = {std::max(ends[0], ends[1]), std::min(ends[0], ends[1])}}, 0};
    // Sorting the ends only exchanges the two thirds, so the colour that endsAround aims at is
    // still on offer.
    const auto offered = attempt.block.colors();
    for (int i = 0; i < Block::kPixels; ++i) {
        std::uint32_t best = 0;
        float least = std::numeric_limits<float>::infinity();
        for (std::uint32_t choice = 0; const auto& [r, g, b] : offered) {
            const Rgb miss = Rgb(r, g, b) - samples[i].color;
            if (miss.dot(miss) < least) {
                least = miss.dot(miss);
                best = choice;
            }
            ++choice;
        }
        attempt.block.colorChoices |= best << 2 * i;
        attempt.error += least * samples[i].weight;
    }
    return attempt;
}

/// The outermost points of the straight line through `mean` that passes closest to the colours.
Ends endsOfSpread(const Samples& samples, Rgb mean) {
    constexpr int kRounds = 3;
    const auto pull = [mean](const Sample& sample) {
        return (sample.color - mean).dot(sample.color - mean) * sample.weight;
    };
    // Starts from the colour that pulls hardest away from the mean. Each round multiplies the axis
    // by the colours' covariance, without building the matrix, which turns it towards the
    // direction of greatest spread.
    Rgb axis = std::ranges::max(samples, {}, pull).color - mean;
    for (int round = 0; round < kRounds; ++round) {
        Rgb sum;
        for (const auto& [color, weight] : samples) sum = sum + (color - mean) * ((color - mean).dot(axis) * weight);
        axis = sum * (1 / std::max(std::sqrt(sum.dot(sum)), std::numeric_limits<float>::epsilon()));
    }
    float low = 0, high = 0;
    for (const auto& [color, weight] : samples) {
        // Pixels of no weight hold a default black that must not stretch the line.
        if (weight == 0) continue;
        low = std::min(low, (color - mean).dot(axis));
        high = std::max(high, (color - mean).dot(axis));
    }
    return endsAt(mean + axis * high, mean + axis * low);
}

/// The ends that suit the pixels' present choices best, by least squares.
Ends endsForChoices(const Samples& samples, const Block& block) {
    constexpr std::array kShareOfFirst{1.0f, 0.0f, 2.0f / 3, 1.0f / 3};
    constexpr float kAllChoseAlike = 1e-4f;
    float aa = 0, ab = 0, bb = 0;
    Rgb ax, bx;
    for (int i = 0; const auto& [color, weight] : samples) {
        const float a = kShareOfFirst[block.colorChoices >> 2 * i++ & 3], b = 1 - a;
        aa += a * a * weight;
        ab += a * b * weight;
        bb += b * b * weight;
        ax = ax + color * (a * weight);
        bx = bx + color * (b * weight);
    }
    // Solves the two equations of least squares for both ends. If all pixels chose the first end,
    // ab and bb are 0 and so is the determinant: nothing says where the other end should be, and
    // the ends stay.
    const float determinant = aa * bb - ab * ab;
    if (determinant < kAllChoseAlike) return block.colorEnds;
    return endsAt((ax * bb - bx * ab) * (1 / determinant), (bx * aa - ax * ab) * (1 / determinant));
}

Block fitColors(const Samples& samples) {
    // An average squared error of 1 for each pixel; up to this the search along a line is skipped.
    constexpr float kUnseenError = Block::kPixels;
    constexpr int kRefinements = 2;
    Rgb sum;
    float total = 0;
    for (const auto& [color, weight] : samples) {
        sum = sum + color * weight;
        total += weight;
    }
    if (total == 0) return {};

    const Rgb mean = sum * (1 / total);
    Attempt best = withColorEnds(samples, endsAround(mean));
    if (best.error <= kUnseenError) return best.block;

    Attempt line = withColorEnds(samples, endsOfSpread(samples, mean));
    for (int round = 0; round < kRefinements; ++round) {
        // New ends change the nearest choices, and new choices the best ends, so the two are
        // improved in turn. Rounding to few bits can make a round worse, which keepIfBetter drops.
        line.keepIfBetter(withColorEnds(samples, endsForChoices(samples, line.block)));
    }
    best.keepIfBetter(line);
    return best.block;
}

Block compressBlock(const engine::Bitmap& picture, int left, int top) {
    Samples samples;
    Alphas alphas;
    for (int i = 0; i < Block::kPixels; ++i) {
        const int x = left + i % Block::kSide, y = top + i / Block::kSide;
        samples[i] = sampleAt(picture, x, y);
        alphas[i] = picture.at(x, y).a;
    }
    const Block alpha = fitAlphas(alphas), color = fitColors(samples);
    return {alpha.alphaEnds, alpha.alphaChoices, color.colorEnds, color.colorChoices};
}

/// Whether a block, and the pixels around it, are the same as those one block to the left. In flat art most are.
bool repeatsItsNeighbour(const engine::Bitmap& picture, int left, int top) {
    const auto [width, height] = picture.size();
    // The comparison starts at left - 5, which exists from the third block on. At the right edge
    // sampleAt has fewer neighbours, so the block there is always fitted anew.
    if (left <= Block::kSide || left + Block::kSide == width) return false;
    for (int y = std::max(top - 1, 0); y <= std::min(top + Block::kSide, height - 1); ++y) {
        // Six pixels, the block's four and one on each side, since sampleAt looks that far: at
        // left 8, pixels 7 to 12 against 3 to 8.
        const Pixel* row = &picture.at(left - 1, y);
        if (std::memcmp(row, row - Block::kSide, (Block::kSide + 2) * sizeof(Pixel)) != 0) return false;
    }
    return true;
}

}  // namespace

engine::Blocks compress(const engine::Bitmap& picture) {
    const auto [width, height] = picture.size();
    std::vector<Block> blocks;
    for (int top = 0; top + Block::kSide <= height; top += Block::kSide) {
        for (int left = 0; left + Block::kSide <= width; left += Block::kSide) {
            // In this order the last block is the left neighbour; the first of a row never
            // repeats, so it cannot take one from the row above.
            blocks.push_back(repeatsItsNeighbour(picture, left, top) ? blocks.back()
                                                                     : compressBlock(picture, left, top));
        }
    }
    return {picture.size(), std::move(blocks)};
}

}  // namespace bake
