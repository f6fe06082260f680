#pragma once

#include <memory>

#include "engine/Host/Window.h"

struct SDL_Window;

namespace engine {

/// A window of the system with a current OpenGL ES 2 context. There is one at a time.
class Surface {
public:
    enum class Display { System, None };

    /// Throws if either cannot be had.
    Surface(const WindowOptions& options, Display display);

    SDL_Window* window() const { return window_.get(); }
    /// In the units of mouse events, and in pixels: more of those on a dense display.
    Size size() const;
    PixelSize pixelSize() const;

private:
    struct Video {
        explicit Video(Display display);
        ~Video();
    };

    Video video_;
    std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> window_;
    std::unique_ptr<void, void (*)(void*)> context_;
};

}  // namespace engine
