#pragma once

#include "client/Global/Resync.h"

// Tells the server how a fight has ended that was decided here.

namespace salient::PlayerInfo {

namespace detail {

Id reportingRole();
/// Has `send` run before whatever that role does next in the game.
void repeatReport(Id role, std::function<void()> send);

/// `refusedAt` is the count of resyncs when the server first refused this report.
template <class Request>
void sendReport(Id role, Wait wait, std::optional<int> refusedAt, const Request& request,
                const NetworkManager::OnReply<Request>& onReply, const std::function<void()>& onDelay) {
    const auto repeat = [=](std::optional<int> firstRefusal) {
        repeatReport(role, [=] { sendReport(role, Wait::None, firstRefusal, request, onReply, onDelay); });
        if (onDelay) onDelay();
    };
    const auto onAnswer = [=](const typename Request::Reply& reply) {
        const bool isFinal = !reply.refused || (refusedAt && *refusedAt != resyncCount());
        isFinal ? onReply(reply) : repeat(refusedAt.value_or(resyncCount()));
    };
    NetworkManager::sendPack<Request>(Owner::none(), request, wait, onAnswer, [=] { repeat(refusedAt); });
}

}  // namespace detail

/// Reports a fight until the server has served it. A report that is lost or refused is repeated before anything else
/// that the player does, in another login if this one ends. Only one that is refused again after a resync is given up,
/// since the server can save then: `onReply` gets that refusal. `onDelay` runs whenever the report has to wait.
template <class Request>
void reportUntilServed(const Request& request, const NetworkManager::OnReply<Request>& onReply,
                       const std::function<void()>& onDelay = nullptr) {
    detail::sendReport(detail::reportingRole(), Wait::AtOnce, std::nullopt, request, onReply, onDelay);
}

}  // namespace salient::PlayerInfo
