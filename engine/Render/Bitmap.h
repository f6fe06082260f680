#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <vector>

namespace engine {

/// A colour whose red, green and blue are already multiplied by its alpha.
struct Pixel {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;

    static constexpr Pixel fromStraight(std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a) {
        const auto scaled = [a](int channel) { return static_cast<std::uint8_t>((channel * a + 127) / 255); };
        return {scaled(r), scaled(g), scaled(b), a};
    }
    bool operator==(const Pixel&) const = default;
};

struct PixelSize {
    /// Nothing larger is decoded: no graphics card need take it, and a forged header must not exhaust the memory.
    static constexpr int kMaxSide = 8192;

    int width = 0;
    int height = 0;

    bool isPossible() const { return width > 0 && height > 0 && width <= kMaxSide && height <= kMaxSide; }
    bool operator==(const PixelSize&) const = default;
};

/// Pixels in memory, rows from the top down.
template <class Value>
class Raster {
public:
    Raster() = default;
    explicit Raster(PixelSize size, Value fill = {})
        : size_(size), values_(static_cast<std::size_t>(size.width) * size.height, fill) {}

    PixelSize size() const { return size_; }
    bool empty() const { return values_.empty(); }
    Value& at(int x, int y) { return values_[static_cast<std::size_t>(y) * size_.width + x]; }
    const Value& at(int x, int y) const { return values_[static_cast<std::size_t>(y) * size_.width + x]; }

protected:
    PixelSize size_;
    std::vector<Value> values_;
};

/// A picture in full colour.
class Bitmap : public Raster<Pixel> {
public:
    using Raster::Raster;

    /// Decodes a PNG or JPEG file, on any thread. Throws an error that names the file.
    static Bitmap load(const std::filesystem::path& file);
    /// The size of such a file, from its header alone. Throws an error that names the file.
    static PixelSize readSize(const std::filesystem::path& file);
    /// Writes the picture as it would look over black, making the file's folder. Throws on failure.
    void savePng(const std::filesystem::path& file) const;
};

}  // namespace engine
