/*
 * Counts a label's number up with a repeating action under one tag, so that a new goal or leaving
 * the scene can stop it.
 */
#include "client/Widget/RunLabel.h"

#include <cmath>

#include "common/Data/ParseNumber.h"

namespace salient {

namespace {

constexpr float kStepSeconds = 0.01f;
constexpr int kCountTag = 1;

}  // namespace

RunLabel::RunLabel(std::string text, float fontSize) : Label(text, fontSize), shown_(parseNumber<std::int64_t>(text)) {
    setAnchor(Anchor::Right);
}

void RunLabel::countTo(std::int64_t goal, float seconds) {
    // `goal_` outlives a finished count, so the running action is checked too.
    if (hasAction(kCountTag) && goal == goal_) return;
    stopAction(kCountTag);
    goal_ = goal;
    if (!shown_ || shown_ == goal) return show(goal);

    const std::int64_t steps = std::max<std::int64_t>(std::llround(seconds / kStepSeconds), 1);
    // Rounded up to arrive within the steps: 0 to 1051 in 500 steps gives 3 a tick, the 351st cut
    // to 1051. A lower goal gives 1, and the tick's `std::min` lands there at once.
    const std::int64_t step = std::max<std::int64_t>((goal - *shown_ + steps - 1) / steps, 1);
    const auto tick = [this, goal, step] {
        show(std::min(*shown_ + step, goal));
        if (shown_ == goal) stopAction(kCountTag);
    };
    every(kStepSeconds, tick, kCountTag);
}

void RunLabel::onExit() {
    stopAction(kCountTag);
}

void RunLabel::show(std::int64_t number) {
    shown_ = number;
    setText(std::to_string(number));
}

}  // namespace salient
