#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/Scene/Subscription.h"

namespace engine {

/// Game time follows the time scale; real time does not.
enum class TimeBase { Game, Real };

/// Timers that run whatever scene is showing. For one that rests while its scene is covered, see `Node::delay`.
/// A timer fires at most once a frame, and never in the tick that registered it.
class Scheduler {
public:
    Scheduler();
    ~Scheduler();

    /// Calls once; 0 seconds means at the next tick.
    Subscription after(Owner owner, float seconds, std::function<void()> callback, TimeBase time = TimeBase::Game);
    Subscription every(Owner owner, float seconds, std::function<void()> callback, TimeBase time = TimeBase::Game);
    /// Calls each frame with the game time that has passed. Lower priorities run first; the timers above have 0.
    Subscription eachFrame(Owner owner, std::function<void(float seconds)> callback, int priority = 0);

    /// The game speed: scales every action, animation and game-time timer.
    void setTimeScale(float scale) { timeScale_ = scale; }
    float timeScale() const { return timeScale_; }

    void tick(float realSeconds);
    /// How many timers are waiting to fire.
    std::size_t size() const;

private:
    struct Timer;
    Subscription add(Timer timer);

    std::vector<std::shared_ptr<Timer>> timers_;  ///< by priority, then by age
    std::vector<std::shared_ptr<Timer>> arrivals_;
    float timeScale_ = 1;
};

}  // namespace engine
