/*
 * Moves the offset of one scroll direction between four states: resting, held, gliding and timed.
 * `hold`, `drag` and `release` follow a finger and `moveTo` serves callers, while `advance` must
 * be called regularly to measure the drag's speed and to carry out glides and timed moves. The
 * offset may pass an end of the range by up to `slack_`, and `settle` then brings it back.
 */
#include "engine/UI/ScrollAxis.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine::ui {

namespace {

// Speeds are in points a second; rates say how many times a second a value shrinks by e.
constexpr float kRestSpeed = 20;
constexpr float kVisibleSpeed = 40;
constexpr float kRushSpeed = 150;
constexpr float kTopSpeed = 5000;
constexpr float kFrictionRate = 3;
constexpr float kBrakeRate = 35;
constexpr float kSpeedMemoryRate = 25;
constexpr float kSpringSeconds = 0.3f;

}  // namespace

// A held axis does not count, however fast it is dragged.
bool ScrollAxis::isMoving() const {
    return (motion_ == Motion::Gliding || motion_ == Motion::Timed) && std::abs(velocity_) > kVisibleSpeed;
}

bool ScrollAxis::isRushing() const {
    return motion_ == Motion::Gliding && std::abs(velocity_) > kRushSpeed;
}

void ScrollAxis::setRange(float lowest, float highest) {
    lowest_ = lowest;
    highest_ = highest;
    // A timed move heads for the corrected goal and a resting offset jumps into the range; a held
    // or gliding one is brought back by its later steps.
    goal_ = clamped(goal_);
    if (motion_ == Motion::Rest) offset_ = clamped(offset_);
}

void ScrollAxis::moveTo(float offset, float seconds) {
    if (motion_ == Motion::Held) {
        // The axis stays held and `seconds` is ignored; the pull restarts from the new offset, so
        // the next drag continues from there.
        offset_ = pull_ = clamped(offset);
    } else if (seconds > 0) {
        startTimed(clamped(offset), seconds);
    } else {
        offset_ = clamped(offset);
        motion_ = Motion::Rest;
    }
}

void ScrollAxis::hold() {
    motion_ = Motion::Held;
    velocity_ = dragged_ = 0;
    // The inverse of `stretched`, so that content caught beyond an end does not jump.
    const float beyond = offset_ - clamped(offset_);
    // With a slack of 100, an offset 50 beyond the end gives a pull of 50 * 100 / 50 = 100 beyond.
    // The lower limit of 1 keeps the divisor from reaching 0 at full slack.
    pull_ = clamped(offset_) + beyond * slack_ / std::max(slack_ - std::abs(beyond), 1.0f);
}

void ScrollAxis::drag(float distance, float step) {
    if (motion_ != Motion::Held) return;
    // `step` counts only towards the speed that `advance` works out; `distance` is what moves the
    // content.
    dragged_ += step;
    // Without slack the pull itself stops at the end, so the content follows at once when the
    // finger turns back.
    pull_ = slack_ > 0 ? pull_ + distance : clamped(pull_ + distance);
    offset_ = stretched(pull_);
}

void ScrollAxis::release() {
    if (motion_ != Motion::Held) return;
    // `settle` also serves a slow release inside the range, where it comes to rest on the spot.
    if (offset_ != clamped(offset_) || std::abs(velocity_) < kRushSpeed) return settle();
    velocity_ = std::clamp(velocity_, -kTopSpeed, kTopSpeed);
    motion_ = Motion::Gliding;
}

void ScrollAxis::advance(float seconds) {
    if (seconds <= 0) return;
    switch (motion_) {
        case Motion::Rest: break;
        case Motion::Held: {
            const float speed = std::exchange(dragged_, 0.0f) / seconds;
            // The old speed keeps a weight that depends on time, not on the number of steps: after
            // 0.04 seconds it is exp(-1), about 0.37. A finger that pauses before it lifts
            // therefore loses its speed.
            velocity_ = std::lerp(speed, velocity_, std::exp(-kSpeedMemoryRate * seconds));
            break;
        }
        case Motion::Gliding: glide(seconds); break;
        case Motion::Timed: {
            elapsed_ += seconds;
            const float left = std::max(1 - elapsed_ / duration_, 0.0f);
            // Squaring makes the move slow down towards its goal: at half the time, 0.25 of the
            // way is left.
            const float before = std::exchange(offset_, std::lerp(goal_, origin_, left * left));
            velocity_ = (offset_ - before) / seconds;
            if (left == 0) motion_ = Motion::Rest;
            break;
        }
    }
}

float ScrollAxis::clamped(float offset) const {
    return std::clamp(offset, lowest_, highest_);
}

float ScrollAxis::stretched(float pull) const {
    const float beyond = pull - clamped(pull);
    // Nears the slack without passing it: with a slack of 100, a pull of 100 beyond shows as 50
    // and one of 300 as 75. The test for 0 avoids 0 / 0 when there is no slack.
    return beyond == 0 ? pull : clamped(pull) + beyond * slack_ / (slack_ + std::abs(beyond));
}

void ScrollAxis::startTimed(float goal, float seconds) {
    origin_ = offset_;
    goal_ = goal;
    elapsed_ = 0;
    duration_ = seconds;
    motion_ = goal == offset_ ? Motion::Rest : Motion::Timed;
}

void ScrollAxis::settle() {
    startTimed(clamped(offset_), kSpringSeconds);
}

void ScrollAxis::glide(float seconds) {
    const float wanted = offset_ + velocity_ * seconds;
    offset_ = std::clamp(wanted, lowest_ - slack_, highest_ + slack_);
    // In 0.1 seconds friction leaves about 74% of the speed, and the brake beyond an end about 3%.
    velocity_ *= std::exp(-(offset_ == clamped(offset_) ? kFrictionRate : kBrakeRate) * seconds);
    // Ends the glide when it hits the limit of the slack or has become too slow to matter.
    if (offset_ != wanted || std::abs(velocity_) < kRestSpeed) settle();
}

}  // namespace engine::ui
