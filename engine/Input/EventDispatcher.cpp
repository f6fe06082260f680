/*
 * Keeps one list of shared listeners per event name, sorted by priority. A listener that is no
 * longer live stays in its list, skipped by `dispatch` and `size`, until the next registration
 * under that name sweeps it out.
 */
#include "engine/Input/EventDispatcher.h"

#include <algorithm>

#include "base/Error.h"

namespace engine {

Subscription EventDispatcher::listenToAny(Owner owner, std::initializer_list<std::string_view> names, Callback callback,
                                          int priority) {
    const auto listener = std::make_shared<Listener>(Registration{std::move(owner)}, std::move(callback), priority);
    for (const std::string_view name : names) {
        auto& listeners = listeners_[std::string(name)];
        std::erase_if(listeners, [](const auto& other) { return !other->isLive(); });
        // The new listener goes behind its equals: a 1 added to 1, 1, 2 becomes the third.
        listeners.insert(std::ranges::upper_bound(listeners, priority, {}, &Listener::priority), listener);
    }
    return Subscription(listener);
}

void EventDispatcher::dispatch(std::string_view name, const std::any& data) {
    const auto found = listeners_.find(name);
    if (!enabled_ || found == listeners_.end()) return;
    // Runs over a copy, since a callback may register listeners and so change the list.
    for (const auto& listener : std::vector(found->second)) {
        if (listener->isLive()) base::guarded(listener->callback, data);
    }
}

std::size_t EventDispatcher::size() const {
    std::size_t count = 0;
    for (const auto& [name, listeners] : listeners_) count += std::ranges::count_if(listeners, &Listener::isLive);
    return count;
}

}  // namespace engine
