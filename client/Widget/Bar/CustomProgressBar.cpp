/*
 * Keeps two percentages: the target, which `setPercent` changes at once, and the one shown, which
 * each update moves towards it. Only the update touches the fill's scale after construction, so a
 * new target shows from the next update on.
 */
#include "client/Widget/Bar/CustomProgressBar.h"

#include <algorithm>

#include "client/Widget/Factories.h"

namespace salient {
namespace {

constexpr float kFullPercent = 100;
constexpr Vec2 kFillStart{35, 22};
constexpr Vec2 kTitleOffset{0, -2};

}  // namespace

CustomProgressBar::CustomProgressBar(const CustomProgressBarDesc& desc)
    : percentPerSecond_(desc.bar_width / desc.speed) {
    Node* back = add(Sprite::create({.img = desc.back, .ap = AnchorPoint::LeftBot}));
    setSize(back->size());
    setAnchor(Anchor::Center);

    // Anchored at its left edge, so that scaling it in x makes it grow to the right.
    fill_ = back->add(Sprite::create({.img = desc.front, .pos = kFillStart, .ap = AnchorPoint::LeftMid}));
    fill_->setScaleX(0);
    title_ = back->add(Label::create({.fontSize = desc.titleSize, .pos = size().center() + kTitleOffset}));
    title_->setOutline(COLOR_INK, 2);
    title_->shrinkToFit({fill_->width(), 0});
    enableUpdate();
}

void CustomProgressBar::setPercent(float percent) {
    percent_ = std::clamp(percent, 0.f, kFullPercent);
}

void CustomProgressBar::onUpdate(float seconds) {
    const float reach = percentPerSecond_ * seconds;
    // Clamping the target to what can be reached stops the fill exactly on it, in either
    // direction. By default the rate is 478 / 5 = 95.6 a second: 0.1 seconds move the fill from 0
    // to 9.56 on its way to 50.
    shown_ = std::clamp(percent_, shown_ - reach, shown_ + reach);
    fill_->setScaleX(shown_ / kFullPercent);
}

}  // namespace salient
