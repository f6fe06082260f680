/*
 * Builds the whole overlay in its constructor: a layer that swallows touches, a dimmed backdrop, a
 * looping spinner, a delayed fade-in and a time-out.
 */
#include "client/Network/LoadingWidget.h"

#include "client/Com/Constant.h"
#include "client/Com/Routes/Toast.h"
#include "engine/Render/ColorLayer.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {
namespace {

constexpr int kDimOpacity = 150;
constexpr float kUnseenSeconds = 0.1F;
constexpr float kFadeSeconds = 0.15F;

}  // namespace

LoadingWidget::LoadingWidget(std::function<void()> onTimeOut) {
    setName("LoadingWidget");
    swallowTouches();
    emplace<engine::ColorLayer>(Color::Black.withAlpha(kDimOpacity));

    auto* spinner = emplace<engine::Skeleton>("res/ui_animation/loading01.json");
    spinner->setPosition(Director::get().visibleRect().center());
    spinner->setAnimation("loading01", true);

    // Most waits last a frame or two; the screen must not flicker for those.
    setCascadeOpacity(true);
    // Only the picture is delayed: touches are swallowed from the start, while the overlay stays
    // invisible for 0.1 seconds and is fully faded in after 0.25.
    setOpacity(0);
    run(act::sequence({act::delay(kUnseenSeconds), act::fadeIn(kFadeSeconds)}));

    const auto giveUp = [this, onTimeOut = std::move(onTimeOut)] {
        // Leaves the scene before the callback runs, so that whatever the callback does meets a
        // scene without this overlay.
        removeFromParent();
        Routes::showToast("请求超时，请稍候重试");
        if (onTimeOut) onTimeOut();
    };
    Director::get().scheduler().after(this, Constant::Network::REQUEST_TIMEOUT, giveUp, TimeBase::Real);
}

}  // namespace salient
