/*
 * Plays a ripple where a touch ends if it has hardly moved. A layer listens while it is on stage,
 * converts the place to its own space and hands it to its Pointer child, which restarts its
 * animation there.
 */
#include "client/Widget/Pointer.h"

#include <cmath>

#include "client/Widget/Overlay.h"

namespace salient {
namespace {

constexpr int kAheadOfAllWidgets = -128;
/// A finger that strays this far along either axis has not tapped.
constexpr float kTapSlop = 10;

class PointerLayer : public Layer {
public:
    PointerLayer() : ripple_(emplace<Pointer>()) { setZ(OverlayZ::kModal); }

private:
    void onEnter() override {
        const auto ended = [this](const Touch& touch) {
            const Vec2 travel = touch.travel();
            // A travel of (9, 9) still counts as a tap, (10, 0) does not.
            if (std::abs(travel.x) < kTapSlop && std::abs(travel.y) < kTapSlop)
                ripple_->onClick(toLocal(touch.location));
        };
        listener_ = Director::get().touches().addFixed(this, kAheadOfAllWidgets, {.ended = ended});
    }

    void onExit() override { listener_.cancel(); }

    Ref<Pointer> ripple_;
    Subscription listener_;
};

}  // namespace

std::unique_ptr<Layer> Pointer::getPointerLayer() {
    return std::make_unique<PointerLayer>();
}

Pointer::Pointer() : SkeletonPlayer("res/ui_animation/click.json") {}

void Pointer::onClick(Vec2 position) {
    setPosition(position);
    // A tap during a running ripple must not start from a half-played pose.
    setToSetupPose();
    Play("click");
}

}  // namespace salient
