/*
 * Holds a picture's size from the start and its pixels when they are needed. Pixels come from
 * memory, from the file on first demand, or from a caller that read the file elsewhere. An empty
 * `file_` marks a picture that cannot be read again, so its pixels are kept.
 */
#include "engine/Render/Texture.h"

#include <algorithm>

#include "base/Error.h"
#include "engine/Render/Dds.h"

namespace engine {
namespace {

PixelSize sizeOf(const std::filesystem::path& file) {
    const auto inBlocks = dds::readSize(file);
    return inBlocks ? *inBlocks : Bitmap::readSize(file);
}

PixelSize sizeOf(const Texture::Pixels& pixels) {
    return std::visit([](const auto& picture) { return picture.size(); }, pixels);
}

}  // namespace

// The size is declared before the path, so it is read before the path is moved away.
Texture::Texture(std::filesystem::path file) : size_(sizeOf(file)), file_(std::move(file)) {}

Texture::Texture(Pixels pixels) : size_(sizeOf(pixels)), pixels_(std::move(pixels)) {}

Texture::Pixels Texture::read(const std::filesystem::path& file) {
    if (dds::readSize(file)) return dds::load(file);
    return Bitmap::load(file);
}

const Texture::Pixels& Texture::pixels() {
    if (!pixels_ && !base::guarded([this] { setPixels(read(file_)); })) {
        // Set directly, since `setPixels` takes no size but the file's. Without a path the pixel
        // is not released and the file not tried again.
        pixels_ = Bitmap({1, 1});
        file_.clear();
    }
    return *pixels_;
}

void Texture::setPixels(Pixels pixels) {
    base::require(sizeOf(pixels) == size_, "{}: the picture changed its size while in use", file_.string());
    pixels_ = std::move(pixels);
}

void Texture::releasePixels() {
    if (!file_.empty()) pixels_.reset();
}

void Texture::paste(const Ink& patch, int x, int y) {
    const auto [width, height] = patch.size();
    Ink* ink = pixels_ ? std::get_if<Ink>(&*pixels_) : nullptr;
    base::require(ink && x >= 0 && y >= 0 && x + width <= size_.width && y + height <= size_.height,
                  "a patch of {}x{} does not belong at {},{}", width, height, x, y);
    if (patch.empty()) return;
    for (int row = 0; row < height; ++row) std::copy_n(&patch.at(0, row), width, &ink->at(x, y + row));
    // An empty range must not pull the start to 0: rows 10 to 14 and then 30 to 35 give 10 to 35.
    const bool wasUnchanged = changed_.first == changed_.end;
    changed_ = {wasUnchanged ? y : std::min(changed_.first, y), std::max(changed_.end, y + height)};
}

}  // namespace engine
