/*
 * Holds sent events as tasks in one queue, which a callback of the director's scheduler empties
 * each frame into the engine's dispatcher. Events and plain tasks share the queue, and so keep
 * their common order.
 */
#include "client/Com/EventHelper.h"

#include <deque>
#include <set>
#include <string>
#include <vector>

#include "base/Error.h"

namespace salient::EventHelper {
namespace {

struct Bus {
    std::deque<std::function<void()>> msgQueue;
    std::set<std::string_view> due;  // The events of `sendOnce` that have yet to be delivered.
    std::vector<Subscription> listeners;
    Subscription delivery;
};

void update(float);

// The bus starts at its first use under each director, whose scheduler takes the delivery with it.
Bus& bus() {
    static Bus current;
    if (!current.delivery.isActive()) {
        // Clears the waiting names along with the queue; a name left behind would make sendOnce
        // drop that event for good.
        current = {};
        current.delivery = Director::get().scheduler().eachFrame(Owner::none(), update);
    }
    return current;
}

void update(float) {
    auto& queue = bus().msgQueue;
    // The count is fixed before the first task runs: with three waiting, a fourth that the first
    // one adds stays for the next frame. The dispatcher is asked before each task, so a listener
    // that switches it off holds back the rest.
    for (size_t count = queue.size(); count > 0 && getEventDispatcher().isEnabled(); --count) {
        const auto task = std::move(queue.front());
        queue.pop_front();
        base::guarded(task);
    }
}

}  // namespace

Subscription untyped::addListener(Owner owner, std::initializer_list<std::string_view> names,
                                  engine::EventDispatcher::Callback handler) {
    auto& listeners = bus().listeners;
    // Drops handles that have ended, so the list does not grow with every screen opened.
    std::erase_if(listeners, [](const Subscription& listener) { return !listener.isActive(); });
    return listeners.emplace_back(getEventDispatcher().listenToAny(std::move(owner), names, std::move(handler)));
}

void untyped::sendEvent(std::string_view name, std::any data) {
    // Copies the name, since one made at run time may be gone before delivery.
    enqueue([name = std::string(name), data = std::move(data)] { getEventDispatcher().dispatch(name, data); });
}

void removeListener(Subscription listener) {
    listener.cancel();
}

void removeAllListener() {
    for (Subscription& listener : std::exchange(bus().listeners, {})) listener.cancel();
}

void sendOnce(EventName<> name) {
    if (!bus().due.insert(name.text).second) return;
    enqueue([name] {
        // Erased before dispatching, so a listener may send the same event again for the next
        // frame.
        bus().due.erase(name.text);
        getEventDispatcher().dispatch(name.text, {});
    });
}

void enqueue(std::function<void()> task) {
    bus().msgQueue.push_back(std::move(task));
}

engine::EventDispatcher& getEventDispatcher() {
    return Director::get().events();
}

}  // namespace salient::EventHelper
