/*
 * Describes a run of rows in a DDS file by path, byte offset and size, and reads the blocks only
 * on request. `open` checks the header and the file's length, `rows` narrows the run without
 * touching the file, and `readStrips` opens the file anew and holds one strip of blocks at a time.
 */
#include "engine/Render/DdsFile.h"

#include <algorithm>
#include <bit>
#include <fstream>

#include "base/Error.h"

namespace engine {
namespace {

// A multiple of the block's side, so that each strip starts on a new row of blocks. A picture of
// 72 rows goes over as strips of 32, 32 and 8.
constexpr int kStripRows = 32;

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

std::optional<DdsFile> DdsFile::open(const std::filesystem::path& file) {
    Header header;
    const bool isRead =
        std::ifstream(file, std::ios::binary).read(reinterpret_cast<char*>(&header), sizeof header).good();
    if (!isRead || header.magic != kDds) return std::nullopt;

    const PixelSize size{header.width, header.height};
    base::require(header.format == kDxt5, "{}: of DDS pictures only DXT5 is read", file.string());
    base::require(Blocks::canCover(size), "{}: a picture in blocks cannot be {}x{}", file.string(), size.width,
                  size.height);
    base::require(std::filesystem::file_size(file) >= sizeof header + Blocks::countFor(size) * sizeof(Block),
                  "{}: the picture is cut short", file.string());
    return DdsFile(file, sizeof header, size);
}

std::string DdsFile::encode(const Blocks& blocks) {
    const std::span all = blocks.all();
    const auto [width, height] = blocks.size();
    const Header header{.height = height, .width = width, .byteCount = static_cast<std::uint32_t>(all.size_bytes())};
    std::string content(reinterpret_cast<const char*>(&header), sizeof header);
    return content.append(reinterpret_cast<const char*>(all.data()), all.size_bytes());
}

DdsFile DdsFile::rows(int first, int count) const {
    // In a picture 64 wide, a `first` of 32 skips 16 x 8 = 128 blocks or 2048 bytes. They are
    // added to this object's own start, so rows can be taken of rows.
    return {file_, start_ + Blocks::countFor({size_.width, first}) * sizeof(Block), {size_.width, count}};
}

void DdsFile::readStrips(const std::function<void(int, const Blocks&)>& take) const {
    std::ifstream stream(file_, std::ios::binary);
    // One seek is enough, since strips span the whole width and each begins where the last one
    // ended.
    stream.seekg(start_);
    for (int top = 0; top < size_.height; top += kStripRows) {
        const PixelSize size{size_.width, std::min(kStripRows, size_.height - top)};
        std::vector<Block> blocks(Blocks::countFor(size));
        stream.read(reinterpret_cast<char*>(blocks.data()), std::span(blocks).size_bytes());
        base::require(stream.good(), "{}: the picture cannot be read to its end", file_.string());
        // The strip dies when `take` returns, so a receiver must copy what it wants to keep. `top`
        // counts from the first row of this run, not of the file's picture.
        take(top, Blocks(size, std::move(blocks)));
    }
}

}  // namespace engine
