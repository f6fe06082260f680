/*
 * Opens an SDL window with an OpenGL ES 2 context, on the system's display or on SDL's offscreen
 * driver. Video subsystem, window and context are members in that order, since each needs the one
 * before, and they are released in reverse. If a step fails, a `StartError` is thrown and the
 * members already built clean up after themselves.
 */
#include "engine/Host/Surface.h"

#include <SDL.h>

#include "base/StartError.h"

namespace engine {
namespace {

void check(bool succeeded, std::string_view what) {
    if (!succeeded) throw base::StartError("Cannot {}: {}.", what, std::string_view(SDL_GetError()));
}

// SDL reads these attributes when it creates the window and the context, so they must be set
// before both.
void askForOpenGlEs2() {
    constexpr std::pair<SDL_GLattr, int> kAttributes[] = {
        {SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES},
        {SDL_GL_CONTEXT_MAJOR_VERSION, 2},
        {SDL_GL_CONTEXT_MINOR_VERSION, 0},  // X11 gives no context unless this is said.
        {SDL_GL_RED_SIZE, 8},
        {SDL_GL_GREEN_SIZE, 8},
        {SDL_GL_BLUE_SIZE, 8},
        {SDL_GL_DEPTH_SIZE, 0},
        {SDL_GL_STENCIL_SIZE, 8},
    };
    for (const auto& [attribute, value] : kAttributes) SDL_GL_SetAttribute(attribute, value);
}

}  // namespace

Surface::Video::Video(Display display) {
    if (display == Display::None) {
        // Hints must be in place before the subsystem starts. The override priority makes this one
        // win over an SDL_VIDEODRIVER in the environment.
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        // Nobody would read the quit event that SDL turns a signal into.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    }
    check(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0, "reach a display");

    // With no display to be found SDL falls back on none, where a game would run unseen.
    const bool fellBack =
        SDL_GetCurrentVideoDriver() == std::string_view("offscreen") && !SDL_GetHint(SDL_HINT_VIDEODRIVER);
    // `SDL_GetHint` sees the environment variable too, so whoever asked for the offscreen driver,
    // there or through `Display::None`, is not refused.
    if (fellBack) {
        // A destructor does not run for an object whose constructor throws, so the subsystem is
        // shut down by hand.
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw base::StartError("Cannot reach a display. Set DISPLAY, or SDL_VIDEODRIVER=offscreen to run without one.");
    }
}

Surface::Video::~Video() {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Surface::Surface(const WindowOptions& options, Display display)
    : video_(display), window_(nullptr, SDL_DestroyWindow), context_(nullptr, SDL_GL_DeleteContext) {
    askForOpenGlEs2();
    const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                         (options.fullscreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    PixelSize size = options.size;
    // If the bounds of the screen cannot be had, the size from the options stays.
    if (SDL_Rect screen; options.fullscreen && SDL_GetDisplayBounds(0, &screen) == 0) size = {screen.w, screen.h};

    window_.reset(SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.width,
                                   size.height, flags));
    check(window_ != nullptr, "open a window");
    // SDL also makes the new context current, so OpenGL calls can follow at once.
    context_.reset(SDL_GL_CreateContext(window()));
    check(context_ != nullptr, "start OpenGL ES 2");
}

Size Surface::size() const {
    int width = 0, height = 0;
    SDL_GetWindowSize(window(), &width, &height);
    return {width, height};
}

PixelSize Surface::pixelSize() const {
    PixelSize size;
    // On a display with two pixels per unit, a window of 800x600 gives 1600x1200 here.
    SDL_GL_GetDrawableSize(window(), &size.width, &size.height);
    return size;
}

}  // namespace engine
