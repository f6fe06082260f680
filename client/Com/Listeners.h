#pragma once

#include <functional>
#include <vector>

#include "client/Com/EventHelper.h"

namespace salient {

/// Listeners that end together: a screen adds them in `onEnter` and clears them in `onExit`.
///
///     listeners_.onAny(this, [this] { redraw(); }, NET_BAG_UPDATE, NET_CARD_UPDATE);
class Listeners {
public:
    void add(Subscription listener) { listeners_.push_back(std::move(listener)); }

    /// One handler for several events, whose data it does not need.
    template <class... Data>
    void onAny(const Owner& owner, const std::function<void()>& handler, EventName<Data>... events) {
        add(EventHelper::onAny(owner, handler, events...));
    }

    void clear() {
        for (Subscription& listener : listeners_) listener.cancel();
        listeners_.clear();
    }

private:
    std::vector<Subscription> listeners_;
};

}  // namespace salient
