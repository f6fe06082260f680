#include "engine/Render/Upload.h"

#include <GLES2/gl2.h>

// After gl2.h, whose types it uses without including it.
#include <GLES2/gl2ext.h>

#include <algorithm>

#include "base/Error.h"

namespace engine {
namespace {

constexpr GLenum kBlockFormat = GL_COMPRESSED_RGBA_S3TC_DXT5_EXT;

bool cardKnowsBlocks() {
    GLint count = 0;
    glGetIntegerv(GL_NUM_COMPRESSED_TEXTURE_FORMATS, &count);
    std::vector<GLint> formats(count);
    if (count > 0) glGetIntegerv(GL_COMPRESSED_TEXTURE_FORMATS, formats.data());
    return std::ranges::count(formats, kBlockFormat) > 0;
}

Bitmap expanded(const DdsFile& file) {
    Bitmap whole(file.size());
    file.readStrips([&](int top, const Blocks& strip) {
        const auto [width, height] = strip.size();
        std::copy_n(&strip.expand().at(0, 0), width * height, &whole.at(0, top));
    });
    return whole;
}

}  // namespace

Upload::Upload(const TexturePtr& texture) : source_(texture) {
    glGenTextures(1, &id_);
    glBindTexture(GL_TEXTURE_2D, id_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    base::guarded([&] { std::visit([this](const auto& picture) { send(picture); }, texture->pixels()); });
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

void Upload::send(const DdsFile& file) {
    const PixelSize size = file.size();
    if (!cardKnowsBlocks()) return send(expanded(file));
    bytes_ = Blocks::countFor(size) * sizeof(Block);
    reading_ = {.straight = 1};
    glCompressedTexImage2D(GL_TEXTURE_2D, 0, kBlockFormat, size.width, size.height, 0, bytes_, nullptr);
    file.readStrips([](int top, const Blocks& strip) {
        glCompressedTexSubImage2D(GL_TEXTURE_2D, 0, 0, top, strip.size().width, strip.size().height, kBlockFormat,
                                  strip.all().size_bytes(), strip.all().data());
    });
}

void Upload::send(const Ink& ink) {
    const auto [width, height] = ink.size();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_ALPHA, width, height, 0, GL_ALPHA, GL_UNSIGNED_BYTE, &ink.at(0, 0));
    bytes_ = static_cast<std::size_t>(width) * height;
    reading_ = {.white = 1, .straight = 1};
}

void Upload::bind(Texture& texture) {
    glBindTexture(GL_TEXTURE_2D, id_);
    if (const auto [first, end] = texture.takeChangedRows(); first < end) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, first, texture.size().width, end - first, GL_ALPHA, GL_UNSIGNED_BYTE,
                        &std::get<Ink>(texture.pixels()).at(0, first));
    }
    if (std::exchange(filter_, texture.filter()) != texture.filter()) {
        const GLint filter = texture.filter() == Texture::Filter::Nearest ? GL_NEAREST : GL_LINEAR;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    }
}

}  // namespace engine
