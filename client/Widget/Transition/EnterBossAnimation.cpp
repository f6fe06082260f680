/*
 * Shows a boss banner over a shaded screen, with the name fading on the banner's own cues, then
 * removes itself and calls back.
 */
#include "client/Widget/Transition/EnterBossAnimation.h"

#include "client/Widget/Factories.h"
#include "client/Widget/SkeletonPlayer.h"

namespace salient {
namespace {

constexpr Color kShade{0, 0, 0, 178};
constexpr Vec2 kBannerOffset{0, -30};
constexpr Vec2 kNameOffset{0, 20};
constexpr float kNameSize = 35;

}  // namespace

EnterBossAnimation::EnterBossAnimation(std::string name, std::function<void()> callback) : Veil(kShade) {
    auto* banner = emplace<SkeletonPlayer>("res/ui_animation/bosszhan.json");
    banner->setPosition(VisibleRect::center() + kBannerOffset);
    Node* label = add(Label::create({.text = name.empty() ? "未知BOSS" : std::move(name),
                                     .fontSize = kNameSize,
                                     .color = COLOR_BLUE,
                                     .pos = banner->position() + kNameOffset}));
    // Starts invisible, since the "show_text" cue fades it in.
    label->setOpacity(0);

    banner->fadeOnCue(label);
    banner->Play("appear", false, [this, callback = std::move(callback)] {
        // Removal waits for a delayed call, so the veil and its banner are not taken down inside
        // the banner's own completion callback. The caller's callback runs after the removal, and
        // may be empty.
        delay(0, [this, callback] {
            removeFromParent();
            if (callback) callback();
        });
    });
}

}  // namespace salient
