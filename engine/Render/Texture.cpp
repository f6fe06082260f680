#include "engine/Render/Texture.h"

#include <algorithm>

#include "base/Error.h"

namespace engine {

Texture::Texture(std::filesystem::path file) : file_(std::move(file)), size_(Bitmap::readSize(file_)) {}

Texture::Texture(Bitmap bitmap) : bitmap_(std::move(bitmap)), size_(bitmap_.size()) {}

const Bitmap& Texture::pixels() {
    if (bitmap_.empty() && !base::guarded([this] { setDecoded(Bitmap::load(file_)); })) {
        bitmap_ = Bitmap({1, 1});
        file_.clear();
    }
    return bitmap_;
}

void Texture::setDecoded(Bitmap bitmap) {
    base::require(bitmap.size() == size_, "{}: the picture changed its size while in use", file_.string());
    bitmap_ = std::move(bitmap);
}

void Texture::releasePixels() {
    if (!file_.empty()) bitmap_ = {};
}

void Texture::paste(const Bitmap& patch, int x, int y) {
    const auto [width, height] = patch.size();
    base::require(file_.empty() && bitmap_.size() == size_ && x >= 0 && y >= 0 && x + width <= size_.width &&
                      y + height <= size_.height,
                  "a patch of {}x{} does not belong at {},{}", width, height, x, y);
    if (patch.empty()) return;
    for (int row = 0; row < height; ++row) std::copy_n(&patch.at(0, row), width, &bitmap_.at(x, y + row));
    const bool wasUnchanged = changed_.first == changed_.end;
    changed_ = {wasUnchanged ? y : std::min(changed_.first, y), std::max(changed_.end, y + height)};
}

}  // namespace engine
