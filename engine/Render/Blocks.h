#pragma once

#include <array>
#include <span>
#include <string>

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

/// A picture that the graphics card draws from without unpacking it, in a quarter of a `Bitmap`'s memory. Its file, a
/// DDS, needs no decoding.
class Blocks {
public:
    /// Rows of blocks from the top down. Throws unless they cover `size`, whose sides must be multiples of four.
    Blocks(PixelSize size, std::span<const Block> blocks);

    /// Reads a file, on any thread. Throws an error that names it.
    static Blocks load(const std::filesystem::path& file);
    /// The size from a file's header; nothing if it is no DDS. Throws an error that names it if it is one of another
    /// kind.
    static std::optional<PixelSize> readSize(const std::filesystem::path& file);

    PixelSize size() const { return size_; }
    std::string_view bytes() const;
    /// The same with the header of a file.
    const std::string& dds() const { return dds_; }

    /// For a card that knows no blocks.
    Bitmap expand() const;

private:
    Blocks(PixelSize size, std::string dds) : size_(size), dds_(std::move(dds)) {}

    PixelSize size_;
    std::string dds_;
};

}  // namespace engine
