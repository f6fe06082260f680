#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/Render/Bitmap.h"

namespace engine {

/// Four by four pixels in 16 bytes, as graphics cards know them by the names BC3 and DXT5. Each pixel chooses one of
/// eight alphas and one of four colours, which lie evenly between two ends. Colours are not multiplied by alpha.
struct Block {
    static constexpr int kSide = 4;
    static constexpr int kPixels = kSide * kSide;
    using Rgb = std::array<std::uint8_t, 3>;

    std::array<std::uint8_t, 2> alphaEnds{};
    std::array<std::uint8_t, 6> alphaChoices{};  ///< three bits a pixel, row by row from the lowest bit
    std::array<std::uint16_t, 2> colorEnds{};    ///< five bits of red, six of green, five of blue
    std::uint32_t colorChoices = 0;              ///< two bits a pixel, likewise

    /// What the choices stand for. Unless the first end is the greater, six alphas lie between the ends, and the last
    /// two are clear and opaque.
    std::array<std::uint8_t, 8> alphas() const;
    std::array<Rgb, 4> colors() const;
};

/// A picture that the graphics card draws from without unpacking it, in a quarter of a `Bitmap`'s memory.
class Blocks {
public:
    /// Rows of blocks from the top down. Throws unless they cover `size`.
    Blocks(PixelSize size, std::vector<Block> blocks);

    /// Its sides must be multiples of four.
    static bool canCover(PixelSize size);
    static std::size_t countFor(PixelSize size);

    PixelSize size() const { return size_; }
    std::span<const Block> all() const { return blocks_; }

    /// The pixels, for a card that knows no blocks.
    Bitmap expand() const { return expandRows(0, size_.height); }
    /// `count` rows of them from `top` on, both multiples of four.
    Bitmap expandRows(int top, int count) const;

private:
    PixelSize size_;
    std::vector<Block> blocks_;
};

}  // namespace engine
