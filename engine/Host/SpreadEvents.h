#pragma once

#include <cstddef>
#include <vector>

namespace engine {

/// Plays the steps that make up for a slow picture, and between them delivers what the player did meanwhile. The system
/// tells only the order of that. All at once a flick would have no speed and a press no length, so it is spread evenly.
/// Ends early, and answers false, once `deliver` does.
template <class Event, class Deliver, class Step>
bool spreadEvents(const std::vector<Event>& events, int steps, Deliver deliver, Step step) {
    std::size_t next = 0;
    for (int begun = 1; begun <= steps; ++begun) {
        for (; next * steps < events.size() * begun; ++next) {
            if (!deliver(events[next])) return false;
        }
        step();
    }
    return true;
}

}  // namespace engine
