/*
 * Runs the clock of one animation and tells the listener what it passes. `advance` cuts a step at
 * the ends of cycles; for each piece it raises the events, then `Complete`, and lets `finishCycle`
 * choose what follows. Each new animation comes in through `begin`, which counts the change. As
 * the listener may call back in, code that has more to do after a signal compares that count and
 * stops if it has moved.
 */
#include "engine/Skeleton/Playback.h"

#include <algorithm>
#include <utility>

namespace engine {
namespace {

/// Steps of 1/60 s do not add up exactly; a moment this near counts as reached.
constexpr double kTolerance = 1e-5;

}  // namespace

Playback::Playback(Listener listener, std::function<void(const Entry&)> beforeChange)
    : listener_(std::move(listener)), beforeChange_(std::move(beforeChange)) {}

void Playback::set(Entry entry) {
    queue_.clear();
    begin(std::move(entry));
}

void Playback::add(Entry entry) {
    if (playing_) {
        queue_.push_back(std::move(entry));
    } else {
        begin(std::move(entry));
    }
}

void Playback::clear() {
    set({});
}

void Playback::begin(Entry entry) {
    // Must come first: the callback still needs the old animation and its time, which the next
    // lines overwrite.
    beforeChange_(entry);
    const Entry old = std::exchange(current_, std::move(entry));
    const std::uint64_t change = ++changes_;
    time_ = 0;
    nextEvent_ = 0;
    playing_ = current_.animation != nullptr;
    // The flag is cleared before the call, so a handler that starts another animation here does
    // not cause a second `End`.
    if (std::exchange(announced_, false)) raise(SkeletonSignal::End, old.name);
    if (change != changes_ || !playing_) return;
    announced_ = true;
    raise(SkeletonSignal::Start, current_.name);
}

void Playback::advance(double seconds) {
    while (playing_) {
        const double duration = current_.animation->duration;
        // With 0.3 s left in the cycle, a step of 0.5 s plays 0.3 and carries 0.2 into the next
        // one.
        const double step = std::clamp(duration - time_, 0.0, seconds);
        time_ += step;
        seconds -= step;

        const std::uint64_t change = changes_;
        if (!passEvents() || time_ < duration - kTolerance) return;
        // `playing_` still holds here, so an `add` from the handler joins the queue and
        // `finishCycle` starts it without a gap.
        raise(SkeletonSignal::Complete, current_.name);
        if (change != changes_) return;
        finishCycle();
        // An animation of no length takes a frame, or a loop of it would never return.
        if (duration <= 0 || seconds <= kTolerance) return;
    }
}

/// False if a handler replaced the animation, whose other events are then void.
bool Playback::passEvents() {
    const std::uint64_t change = changes_;
    const auto& events = current_.animation->events;
    while (nextEvent_ < events.size() && events[nextEvent_].time <= time_ + kTolerance) {
        // The index moves on before the call, so no event is raised twice.
        const auto& event = events[nextEvent_++];
        listener_({SkeletonSignal::Event, current_.name, event.name, event.text});
        if (change != changes_) return false;
    }
    return true;
}

void Playback::finishCycle() {
    // The queue comes before the loop: a looping animation stops at the end of its cycle once
    // something waits.
    if (!queue_.empty()) {
        Entry next = std::move(queue_.front());
        queue_.pop_front();
        begin(std::move(next));
    } else if (current_.loop) {
        time_ = 0;
        nextEvent_ = 0;
    } else {
        time_ = current_.animation->duration;
        // Cleared before `End`, so that an `add` from its handler begins at once.
        playing_ = announced_ = false;
        raise(SkeletonSignal::End, current_.name);
    }
}

void Playback::raise(SkeletonSignal signal, const std::string& animation) const {
    listener_({signal, animation, {}, {}});
}

}  // namespace engine
