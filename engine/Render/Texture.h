#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <utility>
#include <variant>

#include "engine/Render/Bitmap.h"
#include "engine/Render/Blocks.h"

namespace engine {

/// A picture in white, of which only the alpha is kept.
using Ink = Raster<std::uint8_t>;

/// A picture to draw from. Whoever shows it shares in owning it, so emptying a cache never blanks the screen.
///
/// It knows nothing of the graphics card: a file is read only when a `Rasterizer` first asks for its pixels.
class Texture {
public:
    using Pixels = std::variant<Bitmap, Blocks, Ink>;

    /// How it is enlarged. A picture shown smaller than it is is always smoothed.
    enum class Filter : std::uint8_t { Linear, Nearest };

    /// Rows `first` up to, but not including, `end`.
    struct Rows {
        int first = 0;
        int end = 0;
    };

    /// The picture in a DDS, PNG or JPEG file. Throws if it is plainly none.
    explicit Texture(std::filesystem::path file);
    /// A picture in memory.
    explicit Texture(Pixels pixels);

    /// Reads such a file, on any thread. Throws an error that names it.
    static Pixels read(const std::filesystem::path& file);

    PixelSize size() const { return size_; }
    Filter filter() const { return filter_; }
    void setFilter(Filter filter) { filter_ = filter; }

    /// The pixels, read now if need be. A file that turns out to be damaged is reported and gives one clear pixel.
    const Pixels& pixels();
    /// Takes the file's pixels, read elsewhere.
    void setPixels(Pixels pixels);
    /// Frees the pixels if they can be had from the file again.
    void releasePixels();

    /// Copies `patch` into a picture that is itself `Ink`, with its top left corner at (x, y).
    void paste(const Ink& patch, int x, int y);
    /// The rows that `paste` has changed since the last call.
    Rows takeChangedRows() { return std::exchange(changed_, {}); }

private:
    PixelSize size_;
    Filter filter_ = Filter::Linear;
    Rows changed_;
    std::filesystem::path file_;
    std::optional<Pixels> pixels_;
};

using TexturePtr = std::shared_ptr<Texture>;

}  // namespace engine
