/*
 * Shows progress by changing the width of a clipping panel around a full-size fill. Only runTo
 * moves goal_; setPercent shows its amount and leaves goal_ alone.
 */
#include "client/Widget/Older/ProgressBarNew.h"

#include "engine/UI/Layout.h"

namespace salient {

namespace {

constexpr float kFineTickSeconds = 0.005f;
constexpr float kStep = 0.01f;
constexpr int kRunTag = 1;

}  // namespace

ProgressBarNew::ProgressBarNew(std::string_view layout)
    : slipPanel_(add(ui::loadLayout(fmt::format("res/ccsui/{}.json", layout)))->find("Image/Panel_2")),
      fullSize_(slipPanel_->child("Image_2")->size()) {
    showFill(goal_);
}

void ProgressBarNew::setPercent(float fraction) {
    stopAction(kRunTag);
    showFill(fraction);
}

void ProgressBarNew::runTo(float fraction) {
    stopAction(kRunTag);
    reached_ = std::exchange(goal_, fraction);
    const auto tick = [this] {
        // Clamping lands on the goal exactly: from 0.495 towards 0.5 the range is 0.485 to 0.505,
        // which gives 0.5, so the comparison below can hold.
        reached_ = std::clamp(goal_, reached_ - kStep, reached_ + kStep);
        showFill(reached_);
        if (reached_ == goal_) stopAction(kRunTag);
    };
    every(kFineTickSeconds, tick, kRunTag);
}

void ProgressBarNew::onExit() {
    stopAction(kRunTag);
}

void ProgressBarNew::showFill(float fraction) {
    slipPanel_->setSize({fullSize_.width * fraction, slipPanel_->height()});
}

}  // namespace salient
