#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "engine/Math/Geometry.h"
#include "engine/Render/Bitmap.h"

namespace engine {

class Director;
struct Frame;

struct WindowOptions {
    std::string title;
    PixelSize size{1280, 720};
    bool fullscreen = false;  ///< begins on the whole display, and in its shape; Alt+Enter switches
};

/// The game on a desktop: a window, sound, and the mouse as a finger.
///
///     Window window({.title = "..."});
///     Director director(design, window.size());
///     window.run(director);
class Window {
public:
    /// Throws if there is no display, or no OpenGL ES 2 on it. SDL_VIDEODRIVER=offscreen does without a display.
    explicit Window(const WindowOptions& options);
    ~Window();

    Size size() const;

    /// Shows a picture wherever the desktop lists its windows.
    void setIcon(const Frame& icon);

    /// Plays at 60 frames a second until the window is closed, SIGTERM or SIGINT arrives, or so many frames are done.
    /// The picture keeps the director's shape; in a window of another shape it lies between black bars.
    void run(Director& director, std::optional<std::uint64_t> frameLimit = {});

    /// Has the desktop show a page in its browser.
    static void openUrl(const std::string& url);

private:
    class Desktop;
    std::unique_ptr<Desktop> desktop_;
};

}  // namespace engine
