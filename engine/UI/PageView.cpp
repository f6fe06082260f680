/*
 * Makes a horizontal scroll view rest on whole pages. Offsets run downwards from 0, so with pages
 * 300 wide page 2 rests at -600. A swipe or the wheel picks a page for `turnTo`, which changes
 * `current_` at once; `onUpdate` reports the turn when the scrolling has come to rest.
 */
#include "engine/UI/PageView.h"

#include <algorithm>
#include <cmath>

namespace engine::ui {

namespace {

/// A swipe turns the page if it pulls this share of it away, or ends this fast (points a second).
constexpr float kTurnShare = 0.25f;
constexpr float kFlickSpeed = 300;

}  // namespace

PageView::PageView(Size size) : ScrollView(size, Direction::Horizontal) {}

void PageView::removeAllPages() {
    content()->removeAllChildren();
    arrange();
}

void PageView::turnTo(int page, float seconds) {
    current_ = existing(page);
    turning_ = true;
    setOffset(offsetOf(current_), seconds);
}

void PageView::released(Vec2 velocity) {
    const float pulled = offset().x - offsetOf(current_).x;
    if (pulled == 0) return setOffset(offset());

    const int towards = pulled < 0 ? 1 : -1;
    // A fast swipe turns only if it ends in the direction of the pull, so flicking back cancels
    // the turn. A slow one must have pulled more than a quarter of the width, 75 points of 300.
    const bool turns =
        std::abs(velocity.x) > kFlickSpeed ? (velocity.x < 0) == (pulled < 0) : std::abs(pulled) > width() * kTurnShare;
    turnTo(turns ? current_ + towards : current_);
}

bool PageView::onWheel(Vec2 world, Vec2 notches) {
    if (!isTouchEnabled() || !hitTest(world)) return false;
    const float forwards = notches.x - notches.y;
    // Notches during a turn are used up without effect, so one spin of the wheel does not race
    // through the pages.
    if (isResting() && forwards != 0) turnTo(current_ + (forwards > 0 ? 1 : -1));
    return true;
}

void PageView::onResize() {
    ScrollView::onResize();
    arrange();
}

void PageView::onUpdate(float seconds) {
    ScrollView::onUpdate(seconds);
    if (!turning_ || !isResting()) return;
    turning_ = false;
    // The handler is copied because it may replace itself through `onTurn` while it runs.
    // `turning_` is cleared first, so a turn that the handler starts is still reported.
    if (const auto handler = onTurn_) handler(current_);
}

void PageView::arrange() {
    int index = 0;
    for (Node* page : pages()) page->setPosition(page->position() - offsetOf(index++) - page->bounds().origin);
    setInnerSize({-offsetOf(pageCount()).x, 0});
    // The current page may have been removed, in which case the nearest one left takes its place.
    current_ = existing(current_);
    setOffset(offsetOf(current_));
}

int PageView::existing(int page) const {
    return std::clamp(page, 0, std::max(pageCount() - 1, 0));
}

}  // namespace engine::ui
