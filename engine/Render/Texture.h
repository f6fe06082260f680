#pragma once

#include <filesystem>
#include <memory>
#include <utility>

#include "engine/Render/Bitmap.h"

namespace engine {

/// A picture to draw from. Whoever shows it shares in owning it, so emptying a cache never blanks the screen.
///
/// It knows nothing of the graphics card: a file is decoded only when a `Rasterizer` first asks for its pixels.
class Texture {
public:
    /// How it is enlarged. A picture shown smaller than it is is always smoothed.
    enum class Filter : std::uint8_t { Linear, Nearest };

    /// Rows `first` up to, but not including, `end`.
    struct Rows {
        int first = 0;
        int end = 0;
    };

    /// The picture in a file. Throws if it is plainly not one.
    explicit Texture(std::filesystem::path file);
    /// A picture in memory, which `paste` can change.
    explicit Texture(Bitmap bitmap);

    PixelSize size() const { return size_; }
    Filter filter() const { return filter_; }
    void setFilter(Filter filter) { filter_ = filter; }

    /// The pixels, decoded now if need be. A file that turns out to be damaged is reported and gives one clear pixel.
    const Bitmap& pixels();
    /// Takes the file's pixels, decoded elsewhere.
    void setDecoded(Bitmap bitmap);
    /// Frees the pixels if they can be had from the file again.
    void releasePixels();

    /// Copies `patch` into the picture with its top left corner at (x, y).
    void paste(const Bitmap& patch, int x, int y);
    /// The rows that `paste` has changed since the last call.
    Rows takeChangedRows() { return std::exchange(changed_, {}); }

private:
    std::filesystem::path file_;
    Bitmap bitmap_;
    PixelSize size_;
    Rows changed_;
    Filter filter_ = Filter::Linear;
};

using TexturePtr = std::shared_ptr<Texture>;

}  // namespace engine
