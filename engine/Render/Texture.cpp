#include "engine/Render/Texture.h"

#include <algorithm>

#include "base/Error.h"

namespace engine {
namespace {

/// About a page of a sheet, and half as much again.
constexpr int kMostPixelsInOne = 400'000;

std::vector<Texture::Band> bandsOf(const DdsFile& file) {
    const auto [width, height] = file.size();
    std::vector<Texture::Band> bands;
    if (width * height <= kMostPixelsInOne) return bands;
    const int rows = kMostPixelsInOne / width / Block::kSide * Block::kSide;
    for (int first = 0; first < height; first += rows) {
        const Texture::Rows shown{first, std::min(first + rows, height)};
        const Texture::Rows held{std::max(first - Block::kSide, 0), std::min(shown.end + Block::kSide, height)};
        bands.push_back({std::make_shared<Texture>(file.rows(held.first, held.end - held.first)), shown, held});
    }
    return bands;
}

PixelSize sizeOf(const Texture::Pixels& pixels) {
    return std::visit([](const auto& picture) { return picture.size(); }, pixels);
}

}  // namespace

Texture::Texture(std::filesystem::path file) : file_(std::move(file)) {
    const auto dds = DdsFile::open(file_);
    size_ = dds ? dds->size() : Bitmap::readSize(file_);
    if (dds) bands_ = bandsOf(*dds);
}

Texture::Texture(Pixels pixels) : size_(sizeOf(pixels)), pixels_(std::move(pixels)) {}

Texture::Pixels Texture::read(const std::filesystem::path& file) {
    if (auto dds = DdsFile::open(file)) return std::move(*dds);
    return Bitmap::load(file);
}

void Texture::setFilter(Filter filter) {
    filter_ = filter;
    for (const Band& band : bands_) band.texture->setFilter(filter);
}

const Texture::Pixels& Texture::pixels() {
    if (!pixels_ && !base::guarded([this] { setPixels(read(file_)); })) {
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
    const bool wasUnchanged = changed_.first == changed_.end;
    changed_ = {wasUnchanged ? y : std::min(changed_.first, y), std::max(changed_.end, y + height)};
}

}  // namespace engine
