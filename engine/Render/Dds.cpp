/*
 * Reads and writes pictures in blocks as a 128-byte header followed directly by the blocks, copied
 * byte for byte both ways. `load` goes through `readSize` first, so the tag, format, sides and
 * file length are checked before memory is set aside. `encode` fills in only the sides and the
 * byte count, and the defaults of `Header` supply the rest.
 */
#include "engine/Render/Dds.h"

#include <bit>
#include <fstream>

#include "base/Error.h"

namespace engine::dds {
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

}  // namespace

std::optional<PixelSize> readSize(const std::filesystem::path& file) {
    Header header;
    const bool isRead =
        std::ifstream(file, std::ios::binary).read(reinterpret_cast<char*>(&header), sizeof header).good();
    // A file too short for a header counts as no DDS, just like one with another tag, and raises
    // no error.
    if (!isRead || header.magic != kDds) return std::nullopt;

    const PixelSize size{header.width, header.height};
    base::require(header.format == kDxt5, "{}: of DDS pictures only DXT5 is read", file.string());
    base::require(Blocks::canCover(size), "{}: a picture in blocks cannot be {}x{}", file.string(), size.width,
                  size.height);
    // At least, not exactly: an 8x8 picture has 4 blocks of 16 bytes and needs 128 + 64 = 192
    // bytes, while bytes after those are ignored.
    base::require(std::filesystem::file_size(file) >= sizeof header + Blocks::countFor(size) * sizeof(Block),
                  "{}: the picture is cut short", file.string());
    return size;
}

Blocks load(const std::filesystem::path& file) {
    const auto size = readSize(file);
    base::require(size, "{}: not a DDS picture", file.string());
    std::vector<Block> blocks(Blocks::countFor(*size));
    std::ifstream stream(file, std::ios::binary);
    stream.seekg(sizeof(Header));
    stream.read(reinterpret_cast<char*>(blocks.data()), std::span(blocks).size_bytes());
    // A read that ends early sets the fail bit, so blocks filled only in part are never returned.
    base::require(stream.good(), "{}: the picture cannot be read to its end", file.string());
    return {*size, std::move(blocks)};
}

std::string encode(const Blocks& blocks) {
    const std::span all = blocks.all();
    const auto [width, height] = blocks.size();
    const Header header{.height = height, .width = width, .byteCount = static_cast<std::uint32_t>(all.size_bytes())};
    std::string content(reinterpret_cast<const char*>(&header), sizeof header);
    return content.append(reinterpret_cast<const char*>(all.data()), all.size_bytes());
}

}  // namespace engine::dds
