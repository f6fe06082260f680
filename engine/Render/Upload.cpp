/*
 * Copies a picture into an OpenGL texture and keeps the copy current. The constructor sends the
 * pixels in the form that suits their type, notes how the shader must read them, and then lets the
 * texture free them. From then on `bind` sends just the rows that were pasted and a changed
 * filter.
 */
#include "engine/Render/Upload.h"

#include <GLES2/gl2.h>

// After gl2.h, whose types it uses without including it.
#include <GLES2/gl2ext.h>

namespace engine {
namespace {

/// So many rows at a time are unpacked and sent, since they still lie in the processor's cache then.
constexpr int kExpandedRows = 16;

}  // namespace

Upload::Upload(const TexturePtr& texture, bool drawsBlocks) : source_(texture), drawsBlocks_(drawsBlocks) {
    glGenTextures(1, &id_);
    glBindTexture(GL_TEXTURE_2D, id_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // The default filter wants mipmaps, and none are made here.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    // Ink has one byte a pixel: with the default alignment of 4, a row of 5 would be read as 8
    // bytes. `bind` relies on this too.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    std::visit([this](const auto& picture) { send(picture); }, texture->pixels());
    // These rows have just gone up with the whole picture.
    texture->takeChangedRows();
    texture->releasePixels();
}

Upload::~Upload() {
    glDeleteTextures(1, &id_);
}

void Upload::send(const Bitmap& bitmap) {
    const auto [width, height] = bitmap.size();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, &bitmap.at(0, 0));
    bytes_ = sizeof(Pixel) * width * height;
}

void Upload::send(const Blocks& blocks) {
    if (!drawsBlocks_) return sendExpanded(blocks);
    const auto [width, height] = blocks.size();
    bytes_ = blocks.all().size_bytes();
    reading_ = {.straight = 1};
    glCompressedTexImage2D(GL_TEXTURE_2D, 0, GL_COMPRESSED_RGBA_S3TC_DXT5_EXT, width, height, 0, bytes_,
                           blocks.all().data());
}

void Upload::sendExpanded(const Blocks& blocks) {
    const auto [width, height] = blocks.size();
    // Reserves the storage; the strips below fill it, 40 rows as 16, 16 and 8. `reading_` keeps
    // its zeros, so the shader takes the colours as premultiplied.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    for (int top = 0; top < height; top += kExpandedRows) {
        const Bitmap rows = blocks.expandRows(top, std::min(kExpandedRows, height - top));
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, top, width, rows.size().height, GL_RGBA, GL_UNSIGNED_BYTE, &rows.at(0, 0));
    }
    bytes_ = sizeof(Pixel) * width * height;
}

void Upload::send(const Ink& ink) {
    const auto [width, height] = ink.size();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_ALPHA, width, height, 0, GL_ALPHA, GL_UNSIGNED_BYTE, &ink.at(0, 0));
    bytes_ = static_cast<std::size_t>(width) * height;
    // An alpha texture reads as black, so white is added and then multiplied by alpha: 0.5 gives
    // (0 + 1) * 0.5.
    reading_ = {.white = 1, .straight = 1};
}

void Upload::bind(Texture& texture) {
    glBindTexture(GL_TEXTURE_2D, id_);
    // `paste` accepts nothing but `Ink`, so changed rows imply that type.
    if (const auto [first, end] = texture.takeChangedRows(); first < end) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, first, texture.size().width, end - first, GL_ALPHA, GL_UNSIGNED_BYTE,
                        &std::get<Ink>(texture.pixels()).at(0, first));
    }
    // `filter_` starts empty, so the first call sets the filter in any case.
    if (std::exchange(filter_, texture.filter()) != texture.filter()) {
        const GLint filter = texture.filter() == Texture::Filter::Nearest ? GL_NEAREST : GL_LINEAR;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    }
}

}  // namespace engine
