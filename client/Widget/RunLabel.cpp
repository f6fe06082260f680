#include "client/Widget/RunLabel.h"

#include <charconv>
#include <cmath>

namespace salient {

namespace {

constexpr float kStepSeconds = 0.01f;
constexpr int kCountTag = 1;

std::optional<std::int64_t> numberIn(std::string_view text) {
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace

RunLabel::RunLabel(std::string text, float fontSize) : Label(text, fontSize), shown_(numberIn(text)) {
    setAnchor(Anchor::Right);
}

void RunLabel::countTo(std::int64_t goal, float seconds) {
    stopAction(kCountTag);
    if (!shown_) return show(goal);

    const std::int64_t steps = std::max<std::int64_t>(std::llround(seconds / kStepSeconds), 1);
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
