/*
 * Turns what a touch listener reports into phases for the widget's class and its handler. Each
 * phase passes through `deliver`, which keeps `held_` and `pressed_` and ignores whatever comes
 * while no touch is held. Switching the widget off, changing how it swallows and leaving the scene
 * cancel a held touch the same way.
 */
#include "engine/UI/Widget.h"

#include "base/Error.h"

namespace engine::ui {

Widget::Widget() {
    setAnchor(Anchor::Center);
}

void Widget::onTouch(TouchHandler handler) {
    handler_ = std::move(handler);
    setTouchEnabled(true);
}

void Widget::onTap(std::function<void()> handler) {
    onTouch([handler = std::move(handler)](TouchPhase phase, const Touch&) {
        if (phase == TouchPhase::Ended && handler) handler();
    });
}

void Widget::setTouchEnabled(bool enabled) {
    touchEnabled_ = enabled;
    // The listener stays when touch is switched off; its `began` then refuses new touches.
    if (enabled && !listener_.isActive()) listen();
    if (!enabled && held_) deliver(TouchPhase::Cancelled, {});
}

void Widget::setEnabled(bool enabled) {
    enabled_ = enabled;
    if (!enabled && held_) deliver(TouchPhase::Cancelled, {});
}

void Widget::setSwallowTouches(bool swallow) {
    if (std::exchange(swallows_, swallow) == swallow || !listener_.isActive()) return;
    // The listener got its swallowing when it was registered, so a change needs a new one, and the
    // held touch must be closed before the old one goes.
    if (held_) deliver(TouchPhase::Cancelled, {});
    listener_.cancel();
    listen();
}

void Widget::onExit() {
    if (held_) deliver(TouchPhase::Cancelled, {});
}

bool Widget::onWheel(Vec2 world, Vec2 /*notches*/) {
    if (!isTouchEnabled() || !swallows_ || !hitTest(world)) return false;
    for (const Widget* above = ancestor<Widget>(); above; above = above->ancestor<Widget>()) {
        if (above->overseesChildren()) return false;
    }
    return true;
}

void Widget::listen() {
    listener_ = listenToTouches({
        .swallow = swallows_,
        .oversees = overseesChildren(),
        .began =
            [this](const Touch& touch) {
                if (!isTouchEnabled() || !hitTest(touch.location)) return false;
                held_ = true;
                deliver(TouchPhase::Began, touch);
                return true;
            },
        .moved = [this](const Touch& touch) { deliver(TouchPhase::Moved, touch); },
        .ended =
            [this](const Touch& touch) {
                // A release outside the widget counts as cancelled, so `onTap` stays silent.
                deliver(hitTest(touch.location) ? TouchPhase::Ended : TouchPhase::Cancelled, touch);
            },
        .cancelled = [this](const Touch& touch) { deliver(TouchPhase::Cancelled, touch); },
    });
}

void Widget::deliver(TouchPhase phase, const Touch& touch) {
    if (!held_) return;
    // The state is updated before anyone is told, so `isHeld` is already false during Ended and
    // Cancelled.
    held_ = phase == TouchPhase::Began || phase == TouchPhase::Moved;
    pressed_ = held_ && hitTest(touch.location);
    handleTouch(phase, touch);
    // The copy keeps the function alive while it runs, even if it sets another handler.
    if (const TouchHandler handler = handler_) base::guarded(handler, phase, touch);
}

}  // namespace engine::ui
