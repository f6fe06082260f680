/*
 * Draws scenes into a texture instead of a window and can read the result back as a bitmap. A
 * director's scene is first recorded into a `Renderer`; the shared studio then has its rasterizer
 * draw that record into a framebuffer of the requested size. The first use of the studio opens a
 * surface without a display, whose context all the OpenGL calls here depend on.
 */
#include "engine/Host/Offscreen.h"

#include <GLES2/gl2.h>

#include "base/Error.h"
#include "engine/Host/Surface.h"
#include "engine/Render/Rasterizer.h"
#include "engine/Scene/Director.h"

namespace engine::Offscreen {
namespace {

/// A colour and a stencil buffer of any size, drawn to while this lives.
class Target {
public:
    // Delegating to the private constructor matters: once that has finished, the object counts as
    // built, so if the check below throws, the destructor still runs and frees the three OpenGL
    // objects.
    explicit Target(PixelSize size) : Target() {
        size_ = size;
        glBindTexture(GL_TEXTURE_2D, color_);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, size.width, size.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        glBindRenderbuffer(GL_RENDERBUFFER, stencil_);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_STENCIL_INDEX8, size.width, size.height);

        // The framebuffer is left bound, so later drawing lands in it.
        glBindFramebuffer(GL_FRAMEBUFFER, frame_);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, color_, 0);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil_);
        const bool isUsable = size.isPossible() && glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
        base::require(isUsable, "cannot draw a picture of {}x{}", size.width, size.height);
    }
    ~Target() {
        glDeleteFramebuffers(1, &frame_);
        glDeleteRenderbuffers(1, &stencil_);
        glDeleteTextures(1, &color_);
    }
    Target(const Target&) = delete;
    Target& operator=(const Target&) = delete;

    PixelSize size() const { return size_; }

private:
    Target() {
        glGenTextures(1, &color_);
        glGenRenderbuffers(1, &stencil_);
        glGenFramebuffers(1, &frame_);
    }

    PixelSize size_;
    GLuint color_ = 0;
    GLuint stencil_ = 0;
    GLuint frame_ = 0;
};

struct Studio {
    // Members are built in this order, and the context must be current before anything makes
    // OpenGL objects. Its own size of 1x1 is irrelevant, as pictures go to `target`.
    Surface surface{{.size = {1, 1}}, Surface::Display::None};
    Rasterizer rasterizer;
    std::optional<Target> target;  ///< of the last picture, which is usually right for the next

    void draw(const Renderer& picture, PixelSize size) {
        // The old target is destroyed before the new one is made. If making it throws, the
        // optional is left empty and the next picture tries again.
        if (!target || target->size() != size) target.emplace(size);
        rasterizer.draw(picture, {.size = size});
    }
};

// Never destroyed: by the time statics end, the graphics driver may have shut itself down.
Studio& studio() {
    static Studio& studio = *new Studio;
    return studio;
}

Renderer record(Director& director, PixelSize size) {
    const Rect view = director.visibleRect();
    Renderer picture;
    // The scale is in pixels per unit of the view, taken from the width: a view 480 wide drawn 960
    // pixels wide gives 2.
    picture.begin(view, size.width / view.size.width);
    director.draw(picture);
    // This starts OpenGL if nothing has yet, so even recording needs the studio.
    picture.finish(studio().rasterizer.bestTextureUnits());
    return picture;
}

}  // namespace

Bitmap capture(Director& director, PixelSize size) {
    return capture(record(director, size), size);
}

Bitmap capture(const Renderer& picture, PixelSize size) {
    studio().draw(picture, size);
    return studio().rasterizer.read({.size = size});
}

void show(Director& director, PixelSize size) {
    studio().draw(record(director, size), size);
    // Waits until the commands have been carried out, so that a measured time includes the drawing
    // and not just the queueing.
    glFinish();
}

}  // namespace engine::Offscreen
