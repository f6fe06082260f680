#pragma once

#include <memory>

#include "engine/Scene/Ref.h"

namespace engine {

/// What timers and listeners have in common: an owner, and a way to end early.
struct Registration {
    Owner owner;
    bool cancelled = false;

    bool isLive() const { return !cancelled && owner.isAlive(); }
};

/// A handle on a timer or listener. Letting go of it ends nothing; keep it only in order to cancel.
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::weak_ptr<Registration> registration) : registration_(std::move(registration)) {}

    /// Safe at any time: twice, on an empty handle, from inside the callback itself.
    void cancel() {
        if (const auto registration = registration_.lock()) registration->cancelled = true;
    }
    bool isActive() const {
        const auto registration = registration_.lock();
        return registration && registration->isLive();
    }

private:
    std::weak_ptr<Registration> registration_;
};

}  // namespace engine
