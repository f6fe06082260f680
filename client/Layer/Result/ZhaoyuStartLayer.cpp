/*
 * Plays the encounter animation once in the middle of the screen, with the opponent's name and
 * level laid over it. When the animation ends, the veil leaves the screen, and then the callback
 * runs if there is one.
 */
#include "client/Layer/Result/ZhaoyuStartLayer.h"

#include "client/Widget/Geometry.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

// Black at about 70 percent: 178 of 255.
constexpr Color kVeil{0, 0, 0, 178};

}  // namespace

ZhaoyuStartLayer::ZhaoyuStartLayer(Args args) : Veil(kVeil) {
    auto* banner = emplace<SkeletonPlayer>("res/ui_animation/zaoyuzhan.json");
    banner->setPosition(VisibleRect::center());
    Node* words = banner->add(csh::createNormal("res/ncsui/ZhaoyuStart.json"));
    words->child<engine::Label>("opponent")->setText(fmt::format("遭遇玩家 {} Lv{}", args.name, args.level));

    banner->fadeOnCue(words);
    banner->Play("animation", false, [this, callback = std::move(args.callback)] {
        removeFromParent();
        if (callback) callback();
    });
}

}  // namespace salient
