#pragma once

#include <algorithm>

#include "client/Com/Engine.h"
#include "engine/Render/ColorLayer.h"

namespace salient {

/// The order of what lies on the running scene. Higher ones draw on top and take touches first.
namespace OverlayZ {
inline constexpr int kUnderTopBar = 999;  ///< feature layers that leave the top bar usable
inline constexpr int kTopBar = 1000;      ///< and feature layers opened over a screen
inline constexpr int kFunctionBar = 1001;
inline constexpr int kPopup = 1001;    ///< popup hosts, windows and the scene-change cover
inline constexpr int kDetail = 10000;  ///< item and unit details, reveals, activity windows
inline constexpr int kModal = 10240;   ///< and the tap ripple and the opening clouds
inline constexpr int kMessageBox = 20000;
inline constexpr int kToast = 20001;
inline constexpr int kMarquee = 20006;
}  // namespace OverlayZ

/// The scene that overlays go on.
Scene& runningScene();

/// How panels come and go: springing up to full size, and shrinking away after a wind-up.
Action popIn(float seconds);
Action popOut(float seconds);

/// Lets a page, and what lies behind it, take no touches for a moment, in which nobody can have read what has just
/// come: a tap was meant for what was there before. Meanwhile the page has a child "unread". For whatever comes by
/// itself, say with an answer or after an animation, if its first tap could cost something; a veil does it by itself.
void waitForReader(Node& page);

/// What popups stand on: a colour over the whole screen that keeps every touch from what lies behind. Whenever it comes
/// into view it waits for its reader.
class Veil : public engine::ColorLayer {
public:
    static constexpr Color kDim{0, 0, 0, 150};

    explicit Veil(Color color = kDim);

    bool isClosing() const { return static_cast<bool>(shield_); }

protected:
    /// A touch has ended that no widget on the veil took.
    virtual void onVeilTouched(Vec2 /*world*/) {}

    /// From now on nothing on the veil takes touches. False if it was closing already.
    bool beginClosing();
    /// For a veil that stays, to show something else.
    void endClosing();

private:
    void onEnterTransitionFinish() final { waitForReader(*this); }

    Ref<Node> shield_;
};

/// Whether something modal has been opened over a control, such as the profile over a popup's button, or a whole page.
bool isVeiled(const Node& control);

/// Whether a child is of one of these classes: `holds<Veil>(runningScene())` finds popups and windows.
template <class... Kinds>
bool holds(const Node& parent) {
    return std::ranges::any_of(parent.children(),
                               [](const Node* child) { return (dynamic_cast<const Kinds*>(child) || ...); });
}

/// A popup's callback, which may be empty or outlive its owner.
struct OwnedCallback {
    Owner owner = Owner::none();
    std::function<void()> callback;

    /// A callback that fails is reported, and does not keep the popup from closing.
    void operator()() const;
};

}  // namespace salient
