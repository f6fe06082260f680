#include "engine/Render/Blocks.h"

#include <bit>
#include <cstring>
#include <fstream>

#include "base/Error.h"
#include "base/File.h"

namespace engine {
namespace {

using Tag = std::array<char, 4>;
constexpr Tag kDds{'D', 'D', 'S', ' '};
constexpr Tag kDxt5{'D', 'X', 'T', '5'};

/// The start of a DDS file, with the values of one picture in blocks.
struct Header {
    Tag magic = kDds;
    std::uint32_t length = 124;
    std::uint32_t validFields = 0x81007;
    std::int32_t height = 0;
    std::int32_t width = 0;
    std::uint32_t byteCount = 0;
    std::array<std::uint32_t, 13> unused{};
    std::uint32_t formatLength = 32;
    std::uint32_t formatIsTagged = 0x4;
    Tag format = kDxt5;
    std::array<std::uint32_t, 5> unusedOfFormat{};
    std::uint32_t isTexture = 0x1000;
    std::array<std::uint32_t, 4> unusedAtEnd{};
};
static_assert(sizeof(Header) == 128 && sizeof(Block) == 16 && std::endian::native == std::endian::little,
              "files and the card get these structs byte for byte");

bool isWholeBlocks(PixelSize size) {
    return size.isPossible() && size.width % Block::kSide == 0 && size.height % Block::kSide == 0;
}

std::size_t byteCount(PixelSize size) {
    return static_cast<std::size_t>(size.width) * size.height / Block::kPixels * sizeof(Block);
}

/// `step` of `steps` of the way from one end to the other.
std::uint8_t between(int from, int to, int step, int steps) {
    return static_cast<std::uint8_t>((from * (steps - step) + to * step) / steps);
}

Block::Rgb widened(std::uint16_t color) {
    const auto channel = [color](int shift, int bits) {
        const int value = color >> shift & ((1 << bits) - 1);
        return static_cast<std::uint8_t>(value << (8 - bits) | value >> (2 * bits - 8));
    };
    return {channel(11, 5), channel(5, 6), channel(0, 5)};
}

void paint(const Block& block, Bitmap& bitmap, int left, int top) {
    const auto alphas = block.alphas();
    const auto colors = block.colors();
    std::uint64_t alphaChoices = 0;
    std::memcpy(&alphaChoices, block.alphaChoices.data(), block.alphaChoices.size());
    for (int i = 0; i < Block::kPixels; ++i) {
        const auto [r, g, b] = colors[block.colorChoices >> 2 * i & 3];
        bitmap.at(left + i % Block::kSide, top + i / Block::kSide) =
            Pixel::fromStraight(r, g, b, alphas[alphaChoices >> 3 * i & 7]);
    }
}

}  // namespace

std::array<std::uint8_t, 8> Block::alphas() const {
    const auto [first, second] = alphaEnds;
    std::array<std::uint8_t, 8> all{first, second, 0, 0, 0, 0, 0, 255};
    const int steps = first > second ? 7 : 5;
    for (int step = 1; step < steps; ++step) all[step + 1] = between(first, second, step, steps);
    return all;
}

std::array<Block::Rgb, 4> Block::colors() const {
    std::array<Rgb, 4> all{widened(colorEnds[0]), widened(colorEnds[1])};
    for (std::size_t channel = 0; channel < all[0].size(); ++channel) {
        for (const int step : {1, 2}) all[step + 1][channel] = between(all[0][channel], all[1][channel], step, 3);
    }
    return all;
}

Blocks::Blocks(PixelSize size, std::span<const Block> blocks) : size_(size) {
    base::require(isWholeBlocks(size) && blocks.size_bytes() == byteCount(size), "{} blocks do not make {}x{} pixels",
                  blocks.size(), size.width, size.height);
    const Header header{
        .height = size.height, .width = size.width, .byteCount = static_cast<std::uint32_t>(blocks.size_bytes())};
    dds_.append(reinterpret_cast<const char*>(&header), sizeof header);
    dds_.append(reinterpret_cast<const char*>(blocks.data()), blocks.size_bytes());
}

Blocks Blocks::load(const std::filesystem::path& file) {
    const auto size = readSize(file);
    auto dds = base::readFile(file);
    base::require(size && dds, "{}: not a DDS picture", file.string());
    base::require(dds->size() >= sizeof(Header) + byteCount(*size), "{}: the picture is cut short", file.string());
    return {*size, std::move(*dds)};
}

std::optional<PixelSize> Blocks::readSize(const std::filesystem::path& file) {
    Header header;
    const bool isRead =
        std::ifstream(file, std::ios::binary).read(reinterpret_cast<char*>(&header), sizeof header).good();
    if (!isRead || header.magic != kDds) return std::nullopt;

    const PixelSize size{header.width, header.height};
    base::require(header.format == kDxt5, "{}: of DDS pictures only DXT5 is read", file.string());
    base::require(isWholeBlocks(size), "{}: a picture in blocks cannot be {}x{}", file.string(), size.width,
                  size.height);
    return size;
}

std::string_view Blocks::bytes() const {
    return std::string_view(dds_).substr(sizeof(Header), byteCount(size_));
}

Bitmap Blocks::expand() const {
    Bitmap bitmap(size_);
    const char* next = bytes().data();
    for (int top = 0; top < size_.height; top += Block::kSide) {
        for (int left = 0; left < size_.width; left += Block::kSide, next += sizeof(Block)) {
            Block block;
            std::memcpy(&block, next, sizeof block);
            paint(block, bitmap, left, top);
        }
    }
    return bitmap;
}

}  // namespace engine
