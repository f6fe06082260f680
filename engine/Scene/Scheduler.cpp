/*
 * Runs timers from one `tick` per frame, by priority and then by age. New timers wait in
 * `arrivals_` until the next `tick` merges them, so a callback may register more without
 * disturbing the walk over `timers_`. A subscription only marks its timer cancelled; `tick` drops
 * it after the walk.
 */
#include "engine/Scene/Scheduler.h"

#include <algorithm>

#include "base/Error.h"
#include "engine/Scene/Prefetch.h"

namespace engine {
namespace {
/// Sixty steps of a rounded 1/60 must count as a second.
constexpr double kSlack = 1e-5;
}  // namespace

struct Scheduler::Timer : Registration {
    std::function<void(float)> callback;
    double interval = 0;
    bool repeats = true;
    TimeBase time = TimeBase::Game;
    int priority = 0;
    double waited = 0;

    void advance(float seconds) {
        waited += seconds;
        if (waited + kSlack < interval) return;
        // Carries over at most one interval: with an interval of 1, a frame of 3.5 seconds leaves
        // 1 of the surplus 2.5, so the timer fires again next tick and the rest is lost.
        waited = std::min(waited - interval, interval);
        // Set before the callback, so that a `cancel` from inside it is not overwritten.
        cancelled = !repeats;
        base::guarded(callback, seconds);
    }
};

Scheduler::Scheduler() = default;
Scheduler::~Scheduler() = default;

Subscription Scheduler::add(Timer timer) {
    return Subscription(arrivals_.emplace_back(std::make_shared<Timer>(std::move(timer))));
}

Subscription Scheduler::after(Owner owner, float seconds, std::function<void()> callback, TimeBase time) {
    return add({{owner}, [callback = std::move(callback)](float) { callback(); }, seconds, /*repeats=*/false, time});
}

Subscription Scheduler::every(Owner owner, float seconds, std::function<void()> callback, TimeBase time) {
    return add({{owner}, [callback = std::move(callback)](float) { callback(); }, seconds, /*repeats=*/true, time});
}

Subscription Scheduler::eachFrame(Owner owner, std::function<void(float)> callback, int priority) {
    return add({{owner}, std::move(callback), 0, /*repeats=*/true, TimeBase::Game, priority});
}

void Scheduler::tick(float realSeconds) {
    for (auto& timer : std::exchange(arrivals_, {})) {
        const auto place = std::ranges::upper_bound(timers_, timer->priority, {}, &Timer::priority);
        timers_.insert(place, std::move(timer));
    }
    // Fixed for the whole tick: a callback that changes the time scale affects the next one.
    const float gameSeconds = realSeconds * timeScale_;
    bool anyEnded = false;
    for (std::size_t i = 0; i < timers_.size(); ++i) {
        if (i + kLookAhead < timers_.size()) prefetch(*timers_[i + kLookAhead]);
        Timer& timer = *timers_[i];
        if (timer.isLive()) timer.advance(timer.time == TimeBase::Game ? gameSeconds : realSeconds);
        anyEnded |= !timer.isLive();
    }
    if (anyEnded) std::erase_if(timers_, [](const auto& timer) { return !timer->isLive(); });
}

std::size_t Scheduler::size() const {
    return std::ranges::count_if(timers_, &Timer::isLive) + std::ranges::count_if(arrivals_, &Timer::isLive);
}

}  // namespace engine
