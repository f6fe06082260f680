#pragma once

#include <any>
#include <concepts>
#include <functional>
#include <string_view>
#include <type_traits>

#include "client/Com/Engine.h"
#include "client/Com/Events.h"

/// The client's event bus. Sending only queues; the queue is delivered once a frame, oldest first, and what a
/// listener sends waits for the next frame. While the engine's dispatcher is off, events wait and none is lost.
///
///     EventHelper::addListener(this, Constant::Event::NET_BAG_UPDATE, [this] { redraw(); });
///     EventHelper::addListener(this, Constant::Event::NET_MAIL_UPDATE, [this](const NewMailNotify& mail) { ... });
///
/// A listener ends with its owner. It goes on hearing while a pushed scene covers that owner, so a screen that must
/// not hear then adds it in `onEnter` and removes it in `onExit`.
namespace salient::EventHelper {

/// The bus without types, for events whose names are made at run time.
namespace untyped {
Subscription addListener(Owner owner, std::initializer_list<std::string_view> names,
                         engine::EventDispatcher::Callback handler);
void sendEvent(std::string_view name, std::any data);
}  // namespace untyped

/// Makes `handler`, which takes the event's data or nothing, into a listener for the engine's dispatcher.
template <class Data, class Handler>
engine::EventDispatcher::Callback adapt(EventName<Data>, Handler handler) {
    return [handler = std::move(handler)](const std::any& data) mutable {
        if constexpr (std::invocable<Handler&>) {
            handler();
        } else if (data.has_value()) {
            handler(std::any_cast<const Data&>(data));
        } else {
            handler(Data{});
        }
    };
}

template <class Data, class Handler>
Subscription addListener(Owner owner, EventName<Data> name, Handler handler) {
    return untyped::addListener(std::move(owner), {name.text}, EventHelper::adapt(name, std::move(handler)));
}

/// One handler for several events, whose data it does not need. The subscription is for all of them.
template <class... Data>
Subscription onAny(Owner owner, std::function<void()> handler, EventName<Data>... names) {
    return untyped::addListener(std::move(owner), {names.text...},
                                [handler = std::move(handler)](const std::any&) { handler(); });
}

/// Harmless for a handle that is empty or has been removed before.
void removeListener(Subscription listener);
/// Removes every listener that was added here; those added to the engine's dispatcher directly stay.
void removeAllListener();

template <class Data>
void sendEvent(EventName<Data> name, std::type_identity_t<Data> data) {
    untyped::sendEvent(name.text, std::move(data));
}

/// Sends an event that has no data, or leaves out data that is optional.
inline void sendEvent(EventName<> name) {
    untyped::sendEvent(name.text, {});
}
template <class Data>
void sendEvent(EventName<std::optional<Data>> name) {
    untyped::sendEvent(name.text, {});
}

/// Sends an event unless the same one still waits to be delivered, so that it comes at most once a frame.
void sendOnce(EventName<> name);

/// Runs `task` in its turn: after the events that have been sent so far, and before any later one.
void enqueue(std::function<void()> task);

/// The engine's dispatcher, through which the queue is delivered.
engine::EventDispatcher& getEventDispatcher();

}  // namespace salient::EventHelper
