#pragma once

#include <any>
#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Scene/Subscription.h"

namespace engine {

/// Named events, delivered at once. A listener added during a delivery hears the next one; a cancelled one no more.
class EventDispatcher {
public:
    using Callback = std::function<void(const std::any& data)>;

    /// Lower priorities hear first, equal ones in the order they came.
    Subscription listen(Owner owner, std::string_view name, Callback callback, int priority = 1) {
        return listenToAny(std::move(owner), {name}, std::move(callback), priority);
    }
    /// One subscription for several events.
    Subscription listenToAny(Owner owner, std::initializer_list<std::string_view> names, Callback callback,
                             int priority = 1);
    void dispatch(std::string_view name, const std::any& data = {});

    /// While it is off, `dispatch` does nothing, so whoever queues events should hold them.
    /// The director switches it off for the length of a scene transition.
    void setEnabled(bool enabled) { enabled_ = enabled; }
    bool isEnabled() const { return enabled_; }

    /// How many listeners are live.
    std::size_t size() const;

private:
    struct Listener : Registration {
        Callback callback;
        int priority;
    };

    std::map<std::string, std::vector<std::shared_ptr<Listener>>, std::less<>> listeners_;
    bool enabled_ = true;
};

}  // namespace engine
