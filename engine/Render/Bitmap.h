#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <vector>

namespace engine {

/// A colour whose red, green and blue are already multiplied by its alpha.
struct Pixel {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;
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

/// A picture in memory, rows from the top down.
class Bitmap {
public:
    Bitmap() = default;
    explicit Bitmap(PixelSize size, Pixel fill = {});

    /// Decodes a PNG or JPEG file, on any thread. Throws an error that names the file.
    static Bitmap load(const std::filesystem::path& file);
    /// The size of such a file, from its header alone. Throws an error that names the file.
    static PixelSize readSize(const std::filesystem::path& file);
    /// Writes the picture as it would look over black, making the file's folder. Throws on failure.
    void savePng(const std::filesystem::path& file) const;

    PixelSize size() const { return size_; }
    bool empty() const { return pixels_.empty(); }
    Pixel& at(int x, int y) { return pixels_[static_cast<std::size_t>(y) * size_.width + x]; }
    const Pixel& at(int x, int y) const { return pixels_[static_cast<std::size_t>(y) * size_.width + x]; }

private:
    PixelSize size_;
    std::vector<Pixel> pixels_;
};

}  // namespace engine
