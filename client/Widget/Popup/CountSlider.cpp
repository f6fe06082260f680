#include "client/Widget/Popup/CountSlider.h"

#include <cmath>

namespace salient {

CountSlider::CountSlider(const Widgets& widgets, int total, Listener changed)
    : knob_(widgets.knob), start_(widgets.start), length_(widgets.length), total_(total), changed_(std::move(changed)) {
    widgets.fewer->onTap([this] { setProgress(count_ - 1); });
    widgets.more->onTap([this] { setProgress(count_ + 1); });
    widgets.knob->onTouch([this](ui::TouchPhase phase, const Touch& touch) { drag(phase, touch); });
    knob_->setX(start_);
    total_ > 0 ? setProgress(1) : changed_(*this);
}

void CountSlider::setProgress(double count) {
    if (count < 1 || count > total_) return;
    count_ = count;
    knob_->setX(start_ + length_ * static_cast<float>(share()));
    changed_(*this);
}

void CountSlider::drag(ui::TouchPhase phase, const Touch& touch) {
    if (phase == ui::TouchPhase::Began) return;
    if (phase != ui::TouchPhase::Moved) return settle();
    if (total_ <= 0) return;
    const float step = knob_->parent()->toLocal(touch.location).x - knob_->parent()->toLocal(touch.previous).x;
    if (step == 0) return;
    goesUp_ = step > 0;
    setProgress(count_ + total_ * step / length_);
}

void CountSlider::settle() {
    setProgress(goesUp_ ? std::ceil(count_) : std::floor(count_));
    goesUp_ = false;
}

}  // namespace salient
