/*
 * Drives a loading bar by two tagged actions: a delayed single set, and a repeated tick that runs
 * the fill up or down. Both kinds of run share `startRun`, which counts the distance covered in
 * `covered_`; their own tick functions turn that into a fill. The two tags are independent, so a
 * set and a run do not cancel each other.
 */
#include "client/Widget/Bar/ProgressBar.h"

#include <cmath>

#include "engine/Render/Sprite.h"

namespace salient {

namespace {

constexpr float kFull = 100;
constexpr float kSetDelay = 0.1f;
constexpr float kTickSeconds = 0.02f;
constexpr int kTopSpeed = 5;
constexpr float kStepPerSpeed = 2;
constexpr int kBackgroundZ = -100;
constexpr Vec2 kBackgroundShift{0, 2};

enum ActionTag { kPendingSet = 1, kRun };

/// What the bar shows of a value that counts through several rounds.
float withinRound(float value) {
    // 250 shows as 50, but exactly 100 stays full instead of dropping to 0.
    return value == kFull ? kFull : std::fmod(value, kFull);
}

}  // namespace

ProgressBar::ProgressBar(const ProgressBarDesc& desc)
    : LoadingBar(desc.img, desc.isScale9 ? std::optional(desc.size) : std::nullopt) {
    setName(desc.name);
    setPosition(desc.pos);
    setAnchor(desc.ap);
    setFrom(desc.barType);
    if (!desc.bmg) return;

    auto* track =
        add(std::make_unique<engine::NineSlice>(desc.bmg->img, desc.bmg->size.value_or(size())), kBackgroundZ);
    track->setPosition(desc.bmg->pos.value_or(size().center() + kBackgroundShift));
    setVisible(false);
    setP(desc.percent);
}

void ProgressBar::setP(double percent) {
    stopAction(kPendingSet);
    const auto apply = [this, capped = std::min(static_cast<float>(percent), kFull)] {
        // `lastPercent` changes only now, so until the delay is over it still gives the former
        // value.
        lastPercent_ = capped;
        setPercent(capped);
        setVisible(true);
    };
    delay(kSetDelay, apply, kPendingSet);
}

void ProgressBar::setSpeed(int speed) {
    if (speed >= 1 && speed <= kTopSpeed) step_ = kStepPerSpeed * static_cast<float>(speed);
}

void ProgressBar::runToPercent(RunUp run) {
    const auto tick = [this, run] {
        const float value = run.startPercent + covered_;
        if (run.roundCount <= 1) return setPercent(value);
        setPercent(withinRound(value));
        // The flag is set even when there is no handler, and later runs do not clear it.
        if (value >= kFull && !std::exchange(hasFilledUp_, true) && run.expLimitCallHandler) run.expLimitCallHandler();
    };
    // From 80 to 30 in two rounds is 30 - 80 + 100 = 50. At speed 1, a step of 2, the bar is full
    // after 10 ticks, goes on from 2 and stops at 30 after 25.
    const float distance = run.endPercent - run.startPercent + kFull * static_cast<float>(run.roundCount - 1);
    startRun(run.startPercent, run.speed, distance, tick, std::move(run.callHandler));
}

void ProgressBar::runToPercentDec(RunDown run) {
    const float distance = run.startPercent - run.endPercent;
    const auto tick = [this, run] {
        setPercent(withinRound(std::max({run.startPercent - covered_, run.endPercent, 0.0f})));
    };
    startRun(run.startPercent, run.speed, distance, tick, [run, distance] {
        // A bar that runs from 60 to 0 under a total of 90 passes 30 on to the next index.
        if (run.callHandler) run.callHandler(run.index + 1, run.allHurtPercent - distance);
    });
}

void ProgressBar::onExit() {
    LoadingBar::onExit();
    stopAction(kPendingSet);
    stopAction(kRun);
}

void ProgressBar::startRun(float from, int speed, float distance, std::function<void()> tick,
                           std::function<void()> done) {
    // The replaced run's `done` is never called.
    stopAction(kRun);
    setPercent(from);
    setSpeed(speed);
    covered_ = 0;
    const auto advance = [this, distance, tick = std::move(tick), done = std::move(done)] {
        covered_ += step_;
        const bool arrived = covered_ >= distance;
        // Stopped before the callbacks, since `done` may start a new run under the same tag, which
        // a later stop would end. A distance of zero or less arrives on the first tick and still
        // calls `done`.
        if (arrived) stopAction(kRun);
        tick();
        if (arrived && done) done();
    };
    every(kTickSeconds, advance, kRun);
}

}  // namespace salient
