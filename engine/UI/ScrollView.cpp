#include "engine/UI/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/Scene/Director.h"

namespace engine::ui {

namespace {

/// How much of the view can be pulled empty beyond an end.
constexpr float kSlackShare = 0.35f;
constexpr float kWheelSeconds = 0.12f;
/// The longest double tap, and the longest way back to where the content can rest: from beyond an end, to a whole page
/// or to an item.
constexpr auto kReturnFrames = static_cast<std::uint64_t>(0.3f / Director::kFrameSeconds);

}  // namespace

ScrollView::ScrollView(Size size, Direction direction) : content_(emplace<Node>()), direction_(direction) {
    setSize(size);
    setClipping(true);
    setTouchEnabled(true);
    enableUpdate();
}

void ScrollView::setInnerSize(Size size) {
    wantedInnerSize_ = size;
    fitContent();
}

void ScrollView::setDirection(Direction direction) {
    direction_ = direction;
    fitContent();
}

void ScrollView::setBounce(bool bounce) {
    bounces_ = bounce;
    fitContent();
}

void ScrollView::setOffset(Vec2 offset, float seconds) {
    x_.moveTo(offset.x, seconds);
    y_.moveTo(offset.y, seconds);
    placeContent();
}

void ScrollView::scrollToPercent(float percent, float seconds) {
    setOffset(mix(startOffset(), endOffset(), percent / 100), seconds);
}

void ScrollView::announceOffset() {
    scrolled();
    if (const auto handler = onScroll_) handler(offset());
}

void ScrollView::handleTouch(TouchPhase phase, const Touch& touch) {
    if (phase == TouchPhase::Began) return grab(touch.location);
    if (phase == TouchPhase::Moved) return follow(touch);

    const Vec2 velocity{x_.velocity(), y_.velocity()};
    x_.release();
    y_.release();
    released(velocity);
    if (metMotion_ && along(touch.start, touch.location).length() <= kDragSlop) {
        returnsUntil_ = Director::get().frame() + kReturnFrames;
    }
    if (phase == TouchPhase::Ended && mayTap_) tapped(touch.location);
}

bool ScrollView::onWheel(Vec2 world, Vec2 notches) {
    if (!isTouchEnabled() || !hitTest(world)) return false;
    // Most wheels only turn up and down, so that also moves a row: down is towards its end.
    const float across = scrollsY() ? -notches.x : notches.y - notches.x;
    const Vec2 distance{scrollsX() ? across : 0, scrollsY() ? -notches.y : 0};
    setOffset(goalOffset() + distance * wheelStep_, kWheelSeconds);
    return true;
}

void ScrollView::onResize() {
    fitContent();
}

void ScrollView::onUpdate(float /*seconds*/) {
    // Scrolling feels the same at every game speed.
    x_.advance(Director::kFrameSeconds);
    y_.advance(Director::kFrameSeconds);
    placeContent();
}

void ScrollView::grab(Vec2 world) {
    const auto swallows = [](Node* node) {
        const auto* widget = dynamic_cast<Widget*>(node);
        return widget && widget->swallowsTouches();
    };
    const TouchDispatcher& touches = Director::get().touches();
    mayTap_ = std::ranges::none_of(touches.claimants(), swallows);
    dragging_ = metMotion_ = false;
    if (touches.isPinned()) return;

    metMotion_ = x_.isMoving() || y_.isMoving();
    x_.hold();
    y_.hold();
    const bool wasJustStopped = Director::get().frame() <= returnsUntil_;
    const bool isDoubleTap =
        wasJustStopped && stoppedAt_ && (world - *stoppedAt_).length() <= TouchDispatcher::kFingerReach;
    const bool stops = metMotion_ && !wasJustStopped;
    stoppedAt_ = stops ? std::optional(world) : std::nullopt;
    if (stops || isDoubleTap) startDrag();
}

void ScrollView::follow(const Touch& touch) {
    const Vec2 step = along(touch.previous, touch.location);
    Vec2 distance = step;
    if (!dragging_) {
        distance = along(touch.start, touch.location);
        if (distance.length() <= kDragSlop) return;
        mayTap_ = false;
        startDrag();
    }
    x_.drag(distance.x, step.x);
    y_.drag(distance.y, step.y);
    placeContent();
}

void ScrollView::startDrag() {
    dragging_ = true;
    mayTap_ = false;
    returnsUntil_ = 0;
    TouchDispatcher& touches = Director::get().touches();
    touches.noteScroll();
    // A scroll view around this one loses the touch as well, so that only one of them moves.
    for (const Node* node : touches.claimants()) {
        const bool isAround = isBelow(*node) && dynamic_cast<const ScrollView*>(node);
        if (node->isBelow(*this) || isAround) touches.cancelFor(*node);
    }
}

/// What a finger that has gone from one point of the world to another can scroll.
Vec2 ScrollView::along(Vec2 from, Vec2 to) const {
    const Vec2 distance = toLocal(to) - toLocal(from);
    return {scrollsX() ? distance.x : 0, scrollsY() ? distance.y : 0};
}

void ScrollView::fitContent() {
    const Size inner{std::max(wantedInnerSize_.width, width()), std::max(wantedInnerSize_.height, height())};
    const bool isAsHigh = height() - inner.height == y_.lowest();
    const float fromTop = y_.offset() - y_.lowest();
    content_->setSize(inner);
    x_.setRange(width() - inner.width, 0);
    y_.setRange(height() - inner.height, 0);
    x_.setSlack(bounces_ ? width() * kSlackShare : 0);
    y_.setSlack(bounces_ ? height() * kSlackShare : 0);
    if (!isAsHigh) y_.moveTo(y_.lowest() + fromTop);  // which ends a glide
    content_->setPosition(offset());
}

void ScrollView::placeContent() {
    if (content_->position() == offset()) return;
    content_->setPosition(offset());
    announceOffset();
}

}  // namespace engine::ui
