#pragma once

#include <optional>

#include "engine/Render/Texture.h"

namespace engine {

/// The graphics card's copy of a texture. It lives within the life of a current OpenGL context.
class Upload {
public:
    /// How the shader makes a premultiplied colour of a texel: it adds `white` to red, green and blue, and multiplies
    /// them by alpha if `straight` is 1.
    struct Reading {
        float white = 0;
        float straight = 0;
    };

    /// Leaves the copy bound to the active unit. `Blocks` are unpacked unless the card `drawsBlocks`.
    Upload(const TexturePtr& texture, bool drawsBlocks);
    ~Upload();
    Upload(const Upload&) = delete;
    Upload& operator=(const Upload&) = delete;

    bool isOrphaned() const { return source_.expired(); }
    std::size_t bytes() const { return bytes_; }
    Reading reading() const { return reading_; }
    std::uint64_t lastPicture() const { return lastPicture_; }
    void setLastPicture(std::uint64_t picture) { lastPicture_ = picture; }

    /// Binds the copy to the active unit and brings it up to date.
    void bind(Texture& texture);

private:
    void send(const Bitmap& bitmap);
    void send(const Blocks& blocks);
    void send(const Ink& ink);
    void sendExpanded(const Blocks& blocks);

    std::weak_ptr<Texture> source_;
    const bool drawsBlocks_;
    unsigned id_ = 0;
    std::size_t bytes_ = 0;
    Reading reading_;
    std::uint64_t lastPicture_ = 0;
    std::optional<Texture::Filter> filter_;
};

}  // namespace engine
