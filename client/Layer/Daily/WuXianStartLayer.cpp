/*
 * Plays a floor's opening banner over the running scene and reports back when the animation ends.
 * `Routes::playEndlessStart` builds the layer from the run's floor and difficulty, and the end of
 * the animation removes it and runs the callback, so the caller has nothing to clean up.
 */
#include "client/Layer/Daily/WuXianStartLayer.h"

#include "client/Com/Routes/Endless.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr Color kStartVeil{0, 0, 0, 178};
constexpr Vec2 kNumberPlace{-55, 140};

const char* animationOf(int difficulty) {
    switch (difficulty) {
        case 2: return "appear02";
        case 3: return "appear03";
        // Difficulty 1 and unknown values share the first animation.
        default: return "appear01";
    }
}

}  // namespace

WuXianStartLayer::WuXianStartLayer(Args args) : Veil(kStartVeil) {
    auto* banner = emplace<SkeletonPlayer>("res/ui_animation/go.json");
    banner->setPosition(VisibleRect::center());
    auto* number = banner->add(csh::createNormal("res/ncsui/EndlessStart.json"))->as<engine::Label>();
    number->setPosition(kNumberPlace);
    number->setText(std::to_string(args.level));
    banner->fadeOnCue(number);
    // The callback moves into the end handler because `args` is gone once the constructor returns.
    banner->Play(animationOf(args.type), false, [this, callback = std::move(args.callback)] {
        removeFromParent();
        callback();
    });
}

void Routes::playEndlessStart(Owner owner, const WuxianInfo& run, std::function<void()> done) {
    runningScene().add(std::make_unique<WuXianStartLayer>(
                           WuXianStartLayer::Args{run.level, run.type, {std::move(owner), std::move(done)}}),
                       OverlayZ::kTopBar);
}

}  // namespace salient
