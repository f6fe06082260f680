#pragma once

#include <functional>

#include "engine/Scene/Node.h"

namespace engine::ui {

/// A touch begins on a widget, moves, and then either ends on it or is cancelled: released elsewhere, taken over by a
/// scrolling list, or lost because the widget was hidden, switched off or covered by a new scene meanwhile.
enum class TouchPhase { Began, Moved, Ended, Cancelled };

/// A node that can take the touches that land on it. Opacity plays no part in that; hidden and clipped parts take none.
class Widget : public Node {
public:
    using TouchHandler = std::function<void(TouchPhase, const Touch&)>;

    /// Anchored at its centre, and deaf to touches.
    Widget();

    /// A widget has one handler, which either call replaces. Both switch touch on. A handler may replace itself.
    void onTouch(TouchHandler handler);
    void onTap(std::function<void()> handler);
    /// For whoever borrows the widget, to give it back.
    const TouchHandler& touchHandler() const { return handler_; }

    /// Changes nothing in the widget's looks.
    void setTouchEnabled(bool enabled);
    bool isTouchEnabled() const { return touchEnabled_ && enabled_; }
    /// A widget that is not enabled takes no touches, whatever handler it is given meanwhile.
    virtual void setEnabled(bool enabled);
    /// Whether the touches that it takes are kept from what lies behind. They are, at first.
    void setSwallowTouches(bool swallow);
    bool swallowsTouches() const { return swallows_; }

    /// A touch that began on it is still down.
    bool isHeld() const { return held_; }
    /// The same, and that touch lies on it.
    bool isPressed() const { return pressed_; }

protected:
    /// What the widget's class does with a touch, before the handler hears of it.
    virtual void handleTouch(TouchPhase /*phase*/, const Touch& /*touch*/) {}
    /// Whether it also follows the touches that widgets inside it swallow.
    virtual bool overseesChildren() const { return false; }
    /// A subclass that overrides this calls it too.
    void onExit() override;
    /// What swallows touches also keeps the wheel from the lists behind it, but not from one that it lies in.
    bool onWheel(Vec2 world, Vec2 notches) override;

private:
    void listen();
    void deliver(TouchPhase phase, const Touch& touch);

    TouchHandler handler_;
    Subscription listener_;
    bool touchEnabled_ = false;
    bool enabled_ = true;
    bool swallows_ = true;
    bool held_ = false;
    bool pressed_ = false;
};

}  // namespace engine::ui
