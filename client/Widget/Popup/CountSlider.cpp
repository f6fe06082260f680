/*
 * Holds one fractional count and keeps the knob and the listener in step with it. Button taps and
 * finger drags both end in setProgress, and letting go rounds the count towards the finger's last
 * movement. The widgets' handlers capture this, so the slider must stay at the address where it
 * was built.
 */
#include "client/Widget/Popup/CountSlider.h"

#include <algorithm>
#include <cmath>

namespace salient {

CountSlider::CountSlider(const Widgets& widgets, int total, Listener changed)
    : knob_(widgets.knob), start_(widgets.start), length_(widgets.length), total_(total), changed_(std::move(changed)) {
    widgets.fewer->onTap([this] { setProgress(count_ - 1); });
    widgets.more->onTap([this] { setProgress(count_ + 1); });
    widgets.knob->onTouch([this](ui::TouchPhase phase, const Touch& touch) { drag(phase, touch); });
    knob_->setX(start_);
    // With no pieces the count stays 0, but the listener is still called once so that it can show
    // the empty state.
    total_ > 0 ? setProgress(1) : changed_(*this);
}

void CountSlider::setProgress(double count) {
    if (count < 1 || count > total_) return;
    count_ = count;
    knob_->setX(start_ + length_ * static_cast<float>(share()));
    changed_(*this);
}

void CountSlider::drag(ui::TouchPhase phase, const Touch& touch) {
    if (phase == ui::TouchPhase::Began) heldAt_ = count_;
    if (phase == ui::TouchPhase::Ended || phase == ui::TouchPhase::Cancelled) settle();
    if (phase != ui::TouchPhase::Moved || total_ <= 0) return;

    const auto along = [this](Vec2 point) { return knob_->parent()->toLocal(point).x; };
    const float step = along(touch.location) - along(touch.previous);
    if (step == 0) return;
    goesUp_ = step > 0;
    // The knob waits at its end for a finger that goes past it.
    const double reached = heldAt_ + total_ * (along(touch.location) - along(touch.start)) / length_;
    // With 10 pieces on a track of 155, a finger that came down at 1 and has moved 31 to the right
    // gives 1 + 10 * 31 / 155 = 3.
    setProgress(std::clamp(reached, 1.0, static_cast<double>(total_)));
}

void CountSlider::settle() {
    // A knob let go at 3.4 goes to 4 after a movement to the right, and to 3 after one to the
    // left.
    setProgress(goesUp_ ? std::ceil(count_) : std::floor(count_));
    goesUp_ = false;
}

}  // namespace salient
