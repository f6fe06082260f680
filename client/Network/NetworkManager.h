#pragma once

#include <concepts>
#include <functional>
#include <optional>
#include <string>

#include "client/Com/EventHelper.h"
#include "common/Protocol/Codec.h"

namespace salient {

struct SocketReport;

/// Whether the player waits for a reply behind the overlay, which takes every touch and gives up after 30 seconds.
/// Behind a `Deal` he always does, at once.
enum class Wait {
    None,     ///< No overlay, and no time-out unless the request has an `onLost`.
    Overlay,  ///< The overlay comes after a tenth of a second, unless the reply is faster.
    AtOnce,   ///< It comes before the next touch. Even if the reply is faster, no second tap of a double tap counts.
};

template <class Request>
concept IsDeal = std::derived_from<Request, Deal>;
template <class Request>
concept NoDeal = !IsDeal<Request>;

/// The client's one connection to the game servers. Changes of the socket's state are the event `NETSTATE_CHANGE`.
///
///     NetworkManager::sendPack(this, request, Wait::Overlay, [this](const SignRequest::Reply& reply) {
///         if (!reply.refused) showReward();
///     });
///
/// A reply's callback sees the state that the pushes before it brought. It is not called once its owner is gone,
/// or for a request that is lost: one that timed out, whose connection ended or whose reply has the wrong shape. When
/// `reply.refused` is set the server has changed nothing and has told the player why: show no success then.
namespace NetworkManager {

template <class Request>
using OnReply = std::function<void(const typename Request::Reply&)>;

/// What the templates below are made of.
namespace detail {

struct Handler {
    Owner owner;
    std::function<bool(const Packet&)> onReply;  ///< False for a reply that it cannot read.
    std::function<void()> onLost;
};

int nextHandlerIndex();
void send(int index, const base::Json& pack, Wait wait, Handler handler);
/// Closes the claim switch until the request that was sent last is answered or lost.
void DisableSwitch();
std::string pushEventName(PackType type);

template <class Record, class Callback>
std::function<bool(const Packet&)> decoding(Callback callback) {
    return [callback = std::move(callback)](const Packet& packet) mutable {
        const auto record = packet.as<Record>();
        record ? callback(*record) : EventHelper::sendEvent(Constant::Event::NET_RECORD_LOST);
        return record.has_value();
    };
}

template <class Request>
void send(Owner owner, const Request& request, Wait wait, OnReply<Request> callback, std::function<void()> onLost) {
    const int index = nextHandlerIndex();
    auto onReply = callback ? decoding<typename Request::Reply>(std::move(callback)) : nullptr;
    send(index, getPack(request, index), wait, {std::move(owner), std::move(onReply), std::move(onLost)});
}

}  // namespace detail

/// Opens the socket, by `domain` unless that is empty.
void connect(const std::string& address, int port, const std::string& domain = "");

/// Sends a request. `callback` is required. `onLost` runs in its place if the request is lost, so that a screen
/// that locked itself for the reply can unlock; the server may or may not have served the request.
template <NoDeal Request>
void sendPack(Owner owner, const Request& request, Wait wait, OnReply<Request> callback,
              std::function<void()> onLost = nullptr) {
    detail::send<Request>(std::move(owner), request, wait, std::move(callback), std::move(onLost));
}

/// Sends a deal, behind the overlay at once: the second tap of a double tap pays nothing.
template <IsDeal Request>
void sendPack(Owner owner, const Request& request, OnReply<Request> callback, std::function<void()> onLost = nullptr) {
    detail::send<Request>(std::move(owner), request, Wait::AtOnce, std::move(callback), std::move(onLost));
}

/// Sends a request whose reply is of no interest.
template <NoDeal Request>
void sendPack(const Request& request, Wait wait = Wait::None) {
    sendPack(Owner::none(), request, wait, [](const auto&) {});
}

template <IsDeal Request>
void sendPack(const Request& request) {
    sendPack(Owner::none(), request, [](const auto&) {});
}

/// False while a claim is in flight.
bool IsEnableSwitch();

/// Sends a reward claim, unless another claim is in flight: then it does nothing and gives false. The switch opens
/// again by itself, whatever becomes of the request or its owner.
template <IsDeal Request>
bool sendClaim(Owner owner, const Request& request, OnReply<Request> callback, std::function<void()> onLost = nullptr) {
    if (!IsEnableSwitch()) return false;
    sendPack(std::move(owner), request, std::move(callback), std::move(onLost));
    detail::DisableSwitch();
    return true;
}

/// Asks for what a screen shows, and asks again after every resync and at midnight for as long as the owner lives.
/// `show` gets each reply but a refusal. A list of prices asks with `Wait::AtOnce`, and then no touch comes between a
/// resync and the new prices; the later askings of other lists don't disturb the screen. Cancel the subscription before
/// asking for something else in its place, such as another page.
///
///     NetworkManager::keepFresh(this, GetAllMailRequest{}, Wait::Overlay, [this](const auto& reply) { show(reply); });
template <NoDeal Request>
Subscription keepFresh(Owner owner, const Request& request, Wait wait, OnReply<Request> show) {
    const auto ask = [owner, request, show = std::move(show)](Wait wait) {
        sendPack<Request>(owner, request, wait, [show](const auto& reply) {
            if (!reply.refused) show(reply);
        });
    };
    ask(wait);
    const auto askAgain = [ask, again = wait == Wait::AtOnce ? wait : Wait::None] { ask(again); };
    return EventHelper::onAny(owner, askAgain, Constant::Event::NET_RESYNCED, Constant::Event::NET_DAY_BEGAN);
}

/// Listens on the event bus to a server push: `addPushListener<KickOutNotify>(this, [](const KickOutNotify&) {})`.
template <class Push, class Handler>
Subscription addPushListener(Owner owner, Handler handler) {
    auto listener = [read = detail::decoding<Push>(std::move(handler))](const std::any& data) {
        read(std::any_cast<const Packet&>(data));
    };
    return EventHelper::untyped::addListener(std::move(owner), {detail::pushEventName(Push::kType)},
                                             std::move(listener));
}

/// Reports a tracking step.
void sendMaidian(int step);

/// Removes the overlay, if it waits for the request of that handler index; without one, whatever it waits for.
void removeLoading(std::optional<int> index = std::nullopt);

/// One HTTP GET. `status` is 200 for an answer, and -2 when `timeout` seconds have run out.
void HttpGet(Owner owner, const std::string& url, std::function<void(int status, const std::string& body)> callback,
             float timeout = 20);

/// The socket's callback.
void recv(SocketReport report);
/// Takes a reply or a push as if the socket had brought it.
void route(Packet packet);

/// Forgets every request, as a new run would.
void reset();

}  // namespace NetworkManager
}  // namespace salient
