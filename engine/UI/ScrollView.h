#pragma once

#include "engine/UI/Panel.h"
#include "engine/UI/ScrollAxis.h"

namespace engine::ui {

enum class Direction { Vertical, Horizontal, Both };

/// A clipping panel over larger content, which follows the finger and the wheel, glides on and bounces at its ends.
/// What lies inside takes taps as anywhere else; once the finger drags, its touch is cancelled. While the content moves
/// by itself, a touch only stops it, and so does the second one of a double tap. Any other counts at once, though the
/// content may be on its way back from beyond an end.
///
/// The offset is where the content's lower left corner lies in the view, so it is never positive at rest: x is 0 at the
/// left end, and y is 0 at the bottom and lowest at the top. The view starts at the top left.
/// `setTouchEnabled(false)` stops the player from scrolling it.
class ScrollView : public Panel {
public:
    /// A touch that strays further than this along the direction is a drag and no tap.
    static constexpr float kDragSlop = 8;
    /// How long the usual animated scroll takes.
    static constexpr float kScrollSeconds = 0.2f;

    explicit ScrollView(Size size = {}, Direction direction = Direction::Vertical);

    /// The parent of everything that scrolls.
    Node* content() const { return content_; }
    /// The content is never smaller than the view. What shows at the top left stays there.
    void setInnerSize(Size size);
    Size innerSize() const { return content_->size(); }

    Direction direction() const { return direction_; }
    void setDirection(Direction direction);
    void setBounce(bool bounce);
    /// How far a notch of the wheel scrolls.
    void setWheelStep(float points) { wheelStep_ = points; }

    Vec2 offset() const { return {x_.offset(), y_.offset()}; }
    /// The offsets at the top left and at the bottom right.
    Vec2 startOffset() const { return {0, y_.lowest()}; }
    Vec2 endOffset() const { return {x_.lowest(), 0}; }
    /// Where an animated scroll will end; the offset itself if none is under way.
    Vec2 goalOffset() const { return {x_.goal(), y_.goal()}; }
    /// Goes there at once or over `seconds`, but not beyond the ends.
    void setOffset(Vec2 offset, float seconds = 0);
    /// 0 is the start and 100 the end.
    void scrollToPercent(float percent, float seconds = 0);

    /// Neither under a finger nor moving.
    bool isResting() const { return x_.isResting() && y_.isResting(); }
    /// Gliding fast after a fling.
    bool isRushing() const { return x_.isRushing() || y_.isRushing(); }
    /// The one handler that hears every change of the offset.
    void onScroll(std::function<void(Vec2 offset)> handler) { onScroll_ = std::move(handler); }

protected:
    /// The offset has changed; the handler hears of it afterwards.
    virtual void scrolled() {}
    /// A touch ended on the view that neither dragged or stopped it nor was swallowed by a widget inside.
    virtual void tapped(Vec2 /*world*/) {}
    /// The finger has let go at this speed, in points a second.
    virtual void released(Vec2 /*velocity*/) {}
    /// Tells `scrolled` and the handler of the present offset.
    void announceOffset();

    void handleTouch(TouchPhase phase, const Touch& touch) override;
    bool overseesChildren() const override { return true; }
    bool onWheel(Vec2 world, Vec2 notches) override;
    void onResize() override;
    void onUpdate(float seconds) override;

private:
    bool scrollsX() const { return direction_ != Direction::Vertical; }
    bool scrollsY() const { return direction_ != Direction::Horizontal; }
    void grab(Vec2 world);
    void follow(const Touch& touch);
    void startDrag();
    Vec2 along(Vec2 from, Vec2 to) const;
    void fitContent();
    void placeContent();

    Node* content_;
    ScrollAxis x_;
    ScrollAxis y_;
    Size wantedInnerSize_;
    Direction direction_;
    float wheelStep_ = 60;
    bool bounces_ = true;
    bool dragging_ = false;
    bool mayTap_ = false;
    bool metMotion_ = false;          ///< The present touch has found the content moving.
    std::uint64_t returnsUntil_ = 0;  ///< The last frame in which it may still go back from where a touch stopped it.
    std::optional<Vec2> stoppedAt_;   ///< Where the last touch was, if it stopped the content.
    std::function<void(Vec2)> onScroll_;
};

}  // namespace engine::ui
