#pragma once

#include "client/Widget/Overlay.h"
#include "engine/UI/Button.h"

namespace salient {

inline constexpr float WINDOW_DEFAULT_WIDTH = 600;
inline constexpr float WINDOW_DEFAULT_HEIGHT = 400;
inline constexpr const char* WINDOW_DEFAULT_BG_SKIN = "guanka_dikuang_green.png";

struct WindowDesc {
    std::string back = WINDOW_DEFAULT_BG_SKIN;  ///< the frame's picture; empty for none
    Size size{WINDOW_DEFAULT_WIDTH, WINDOW_DEFAULT_HEIGHT};
    std::optional<Vec2> pos;  ///< of the frame's centre; by default the visible centre
    bool isClose = true;      ///< whether it has a close button
    std::string closeImg = "cha_blue.png";
    int layer = OverlayZ::kPopup;
    std::optional<Color> color;  ///< of the screen behind, shown at once; without one the screen dims gradually
    std::string name;
};

/// A frame with a close button over a screen that takes no touches. What it shows is added to `bg()`.
///
/// `create` puts it on the running scene. One that is constructed instead, as a subclass is, is added by its maker,
/// and brings its z along: `runningScene().emplace<NoteWindow>()`.
class Window : public Veil {
public:
    explicit Window(const WindowDesc& desc = {});
    static Window* create(const WindowDesc& desc = {}) { return runningScene().emplace<Window>(desc); }

    Node* bg() const { return bg_.get(); }
    /// Null if it has none.
    ui::Button* clostBtn() const { return clostBtn_.get(); }

    /// Sets the close callback, which is dropped if its owner has gone by then.
    void setOnCloseTap(Owner owner, std::function<void()> callback) { onClose_ = {owner, std::move(callback)}; }
    /// What the close button does: in the next frame it calls the close callback, and the window shrinks away.
    void closeWindow();
    /// Removes it at once, without the callback.
    void removeMe() { removeFromParent(); }

private:
    void addCloseButton(const WindowDesc& desc);

    Ref<Node> bg_;
    Ref<ui::Button> clostBtn_;
    OwnedCallback onClose_;
};

}  // namespace salient
