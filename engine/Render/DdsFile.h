#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>

#include "engine/Render/Blocks.h"

namespace engine {

/// A file of `Blocks`. They need no decoding, so they pass from it to the graphics card a strip at a time, and the
/// picture is never held whole beside the card's copy.
class DdsFile {
public:
    /// Nothing if the file is no DDS. Throws an error that names it if it is one of another kind, or cut short.
    static std::optional<DdsFile> open(const std::filesystem::path& file);
    /// The content of such a file.
    static std::string encode(const Blocks& blocks);

    PixelSize size() const { return size_; }
    /// The picture of some of its rows, which must be whole blocks.
    DdsFile rows(int first, int count) const;
    /// Hands over strips of the whole width, each with its first row. Throws an error that names the file.
    void readStrips(const std::function<void(int top, const Blocks& strip)>& take) const;

private:
    DdsFile(std::filesystem::path file, std::size_t start, PixelSize size)
        : file_(std::move(file)), start_(start), size_(size) {}

    std::filesystem::path file_;
    std::size_t start_;  ///< of the blocks, in bytes
    PixelSize size_;
};

}  // namespace engine
