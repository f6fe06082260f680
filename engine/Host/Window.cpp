#include "engine/Host/Window.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>
#include <vector>

#include "base/Error.h"
#include "engine/Audio/Audio.h"
#include "engine/Host/SpreadEvents.h"
#include "engine/Host/Surface.h"
#include "engine/Render/Frame.h"
#include "engine/Render/Rasterizer.h"
#include "engine/Scene/Director.h"
#include "engine/UI/TextField.h"

namespace engine {
namespace {

/// Tells when frames are due, and sleeps until then.
class Pace {
public:
    /// How many steps to play now: one, or a few to catch up after a slow picture. A longer stall is given up.
    int wait() {
        std::this_thread::sleep_until(due_);
        const Clock::time_point now = Clock::now();
        const auto steps = 1 + (now - due_) / kFrame;
        due_ = steps > kMostSteps ? now + kFrame : due_ + steps * kFrame;
        return static_cast<int>(std::min<decltype(+steps)>(steps, kMostSteps));
    }

private:
    using Clock = std::chrono::steady_clock;
    static constexpr auto kFrame =
        std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(Director::kFrameSeconds));
    static constexpr int kMostSteps = 8;

    Clock::time_point due_ = Clock::now();
};

/// The largest rectangle of the given shape in the middle of `room`.
Rect fitted(Size shape, Size room) {
    const Size size = shape * std::min(room.width / shape.width, room.height / shape.height);
    return {room.center() - size.center(), size};
}

std::optional<Key> keyOf(SDL_Keycode code) {
    switch (code) {
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Key::Enter;
        case SDLK_ESCAPE: return Key::Escape;
        default: return std::nullopt;
    }
}

}  // namespace

class Window::Desktop {
public:
    explicit Desktop(const WindowOptions& options)
        : surface_(options, Surface::Display::System), windowed_(options.size) {
        SDL_GL_SetSwapInterval(1);
        // The click that brings the window to the front already counts.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        // A long composition would come in pieces, of which each replaces the last.
        SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
        // Text input starts out on, and the input method should appear only for a text field.
        SDL_StopTextInput();
        // The display may sleep until the window has the focus.
        SDL_EnableScreenSaver();
        audio::open();
    }
    ~Desktop() { audio::close(); }

    Size size() const { return surface_.size(); }
    void setIcon(SDL_Surface* icon) { SDL_SetWindowIcon(surface_.window(), icon); }

    /// All that the player has done since the last call, in its order.
    static std::vector<SDL_Event> takeEvents() {
        std::vector<SDL_Event> events;
        for (SDL_Event event; SDL_PollEvent(&event);) {
            // A mouse that only hovers tells the game nothing, and would crowd the clicks into one step.
            const bool hovers = event.type == SDL_MOUSEMOTION && !(event.motion.state & SDL_BUTTON_LMASK);
            if (!hovers) events.push_back(event);
        }
        return events;
    }

    /// Passes an event on. False if it ends the game.
    bool deliver(const SDL_Event& event, Director& director) {
        if (event.type == SDL_QUIT) return false;
        if (event.type == SDL_WINDOWEVENT) followWindow(event.window.event);
        if (isAltEnter(event)) {
            if (!event.key.repeat) toggleFullscreen();
            return true;
        }
        deliverPointer(event, director);
        deliverText(event, director);
        return true;
    }

    /// Keeps the system's input method on, and beside the field, while somebody has the keyboard's focus.
    void followFocus(Director& director) {
        const bool wanted = director.keyboard().hasFocus();
        const bool active = SDL_IsTextInputActive();
        if (active && !wanted) SDL_StopTextInput();
        if (wanted && !active) SDL_StartTextInput();
        if (!wanted) return;

        const Rect area = worldToWindow(director).apply(director.keyboard().area());
        const SDL_Rect field{whole(area.left()), whole(area.bottom()), whole(area.size.width), whole(area.size.height)};
        if (SDL_RectEquals(&field, &field_)) return;
        field_ = field;
        SDL_SetTextInputRect(&field_);
    }

    void show(Director& director) {
        if (SDL_GetWindowFlags(surface_.window()) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)) return;
        if (isInBackground_ && ++skipped_ % kBackgroundPace != 0) return;
        const PixelSize pixels = surface_.pixelSize();
        const Rect view = director.visibleRect();
        const Rect shown = fitted(view.size, {pixels.width, pixels.height});
        const Viewport viewport{
            whole(shown.left()), whole(shown.bottom()), {whole(shown.size.width), whole(shown.size.height)}};
        if (!viewport.size.isPossible()) return;

        renderer_.begin(view, viewport.size.width / view.size.width);
        director.draw(renderer_);
        renderer_.finish(rasterizer_.bestTextureUnits());
        rasterizer_.draw(renderer_, viewport);
        SDL_GL_SwapWindow(surface_.window());
    }

private:
    /// Of so many pictures a window in the background shows one. No desktop tells whether others cover it.
    static constexpr int kBackgroundPace = 6;

    static bool isAltEnter(const SDL_Event& event) {
        return event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_RETURN && (event.key.keysym.mod & KMOD_ALT);
    }

    void toggleFullscreen() {
        SDL_Window* window = surface_.window();
        const bool wasFull = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN;
        if (!wasFull) SDL_GetWindowSize(window, &windowed_.width, &windowed_.height);
        SDL_SetWindowFullscreen(window, wasFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
        // What began on the whole display would stay as large.
        if (wasFull) SDL_SetWindowSize(window, windowed_.width, windowed_.height);
    }

    void followWindow(Uint8 event) {
        if (event == SDL_WINDOWEVENT_FOCUS_LOST) SDL_EnableScreenSaver();
        if (event == SDL_WINDOWEVENT_FOCUS_GAINED) SDL_DisableScreenSaver();
        if (event == SDL_WINDOWEVENT_FOCUS_LOST) isInBackground_ = true;
        if (event == SDL_WINDOWEVENT_FOCUS_GAINED || event == SDL_WINDOWEVENT_ENTER) isInBackground_ = false;
    }

    static int whole(float value) { return static_cast<int>(std::lround(value)); }

    /// The window counts from its top left corner.
    Affine worldToWindow(const Director& director) const {
        const Rect view = director.visibleRect();
        const Rect shown = fitted(view.size, surface_.size());
        const float scale = shown.size.width / view.size.width;
        return {scale, 0, 0, -scale, shown.left() - view.left() * scale, shown.bottom() + view.top() * scale};
    }

    // SDL reports the first finger on a touch screen as the left mouse button too.
    void deliverPointer(const SDL_Event& event, Director& director) const {
        const auto at = [&](int x, int y) {
            return worldToWindow(director).inverse().value_or(Affine{}).apply(Vec2{x, y});
        };
        TouchDispatcher& touches = director.touches();
        if (event.type == SDL_MOUSEBUTTONDOWN && event.button.button == SDL_BUTTON_LEFT) {
            const Vec2 point = at(event.button.x, event.button.y);
            if (director.visibleRect().contains(point)) touches.press(point);
        } else if (event.type == SDL_MOUSEWHEEL) {
            touches.wheel(at(event.wheel.mouseX, event.wheel.mouseY), {event.wheel.preciseX, event.wheel.preciseY});
        } else if (!touches.isPressed()) {
            return;
        } else if (event.type == SDL_MOUSEMOTION) {
            touches.move(at(event.motion.x, event.motion.y));
        } else if (event.type == SDL_MOUSEBUTTONUP && event.button.button == SDL_BUTTON_LEFT) {
            touches.release(at(event.button.x, event.button.y));
        } else if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
            touches.cancel();
        }
    }

    static void deliverText(const SDL_Event& event, Director& director) {
        const Keyboard& keyboard = director.keyboard();
        if (event.type == SDL_TEXTINPUT) keyboard.type(event.text.text);
        if (event.type == SDL_TEXTEDITING) keyboard.compose(event.edit.text);
        if (event.type == SDL_TEXTEDITING_EXT) {
            const std::unique_ptr<char, decltype(&SDL_free)> composed(event.editExt.text, SDL_free);
            keyboard.compose(composed.get());
        }
        if (event.type != SDL_KEYDOWN) return;

        const SDL_Keysym& pressed = event.key.keysym;
        if (const auto key = keyOf(pressed.sym)) keyboard.press(*key);
        if (!(pressed.mod & KMOD_CTRL) || !keyboard.hasFocus()) return;
        if (pressed.sym == SDLK_a) keyboard.selectAll();
        if (pressed.sym == SDLK_c) {
            const std::string copied = keyboard.copy();
            if (!copied.empty()) SDL_SetClipboardText(copied.c_str());
        }
        if (pressed.sym == SDLK_v) {
            const std::unique_ptr<char, decltype(&SDL_free)> pasted(SDL_GetClipboardText(), SDL_free);
            if (pasted) keyboard.type(pasted.get());
        }
    }

    Surface surface_;
    PixelSize windowed_;  ///< the size off the full screen
    Renderer renderer_;
    Rasterizer rasterizer_;
    SDL_Rect field_{};  ///< where the input method believes the text to be
    bool isInBackground_ = false;
    unsigned skipped_ = 0;
};

Window::Window(const WindowOptions& options) : desktop_(std::make_unique<Desktop>(options)) {}

Window::~Window() = default;

Size Window::size() const {
    return desktop_->size();
}

void Window::setIcon(const Frame& icon) {
    const Texture::Pixels& pixels = icon.texture->pixels();
    const auto* blocks = std::get_if<Blocks>(&pixels);
    Bitmap sheet = blocks ? blocks->expand() : std::get<Bitmap>(pixels);
    icon.texture->releasePixels();
    const auto at = [](float share, int side) { return static_cast<int>(std::lround(share * side)); };
    const auto [width, height] = sheet.size();
    const int left = at(icon.area.left, width);
    const int top = at(icon.area.top, height);
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> picture(
        SDL_CreateRGBSurfaceWithFormatFrom(&sheet.at(left, top), at(icon.area.right, width) - left,
                                           at(icon.area.bottom, height) - top, 32, width * sizeof(Pixel),
                                           SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (picture) desktop_->setIcon(picture.get());
}

void Window::run(Director& director, std::optional<std::uint64_t> frameLimit) {
    Pace pace;
    for (std::uint64_t shown = 0; shown != frameLimit; ++shown) {
        const int steps = pace.wait();
        const auto deliver = [&](const SDL_Event& event) { return desktop_->deliver(event, director); };
        if (!spreadEvents(Desktop::takeEvents(), steps, deliver, [&] { director.step(); })) return;
        desktop_->followFocus(director);
        desktop_->show(director);
    }
}

void Window::openUrl(const std::string& url) {
    if (SDL_OpenURL(url.c_str()) != 0) base::report("cannot open a browser: {}", SDL_GetError());
}

}  // namespace engine
