#pragma once

// Keeps the player's state equal to the server's when something that the server said did not arrive.

#include "client/Network/NetworkManager.h"

namespace salient::PlayerInfo {

/// From now until the login ends, every `NET_RECORD_LOST` calls for a `resync`.
void watchForLosses();
/// For the whole run, a leap of the wall clock calls for one, too. While the machine slept, every countdown has stood
/// still; a local server has slept as well, so the connection may live.
void watchForLeaps();

/// Fetches the snapshot, the red points, the countdowns and the count of unread mail again. Then the usual update
/// events are sent, and `NET_RESYNCED`, on which whatever sends something shows it as it is now. The first attempt
/// takes every touch until that has been heard, so that no tap answers to what is no longer true. One that fails is
/// repeated, at ever longer intervals, and leaves the screen alone.
void resync();
/// The same after a reconnect, whatever has failed before it.
void resyncNow();

/// Has the server raise again all red points that the player knows of, or may have missed.
void askForRedPoints();
/// For a moment the red points repeat what is known, unless a day begins meanwhile.
void expectRepeats();
bool areRedPointsRepeated();

/// How many attempts of this login have succeeded.
int resyncCount();

namespace detail {
void noteAsked();
void noteAnswered();
/// `send` sends the request of that text anew.
void noteFailed(std::string request, std::function<void()> send);
}  // namespace detail

/// Sends a request without whose answer the player's state is not whole, or which must reach the server. If it is lost
/// or refused, it is sent again with each `resync` until it is answered.
template <class Request>
void askUntilAnswered(const Request& request, const NetworkManager::OnReply<Request>& onReply) {
    const auto fail = [=] {
        detail::noteFailed(getPack(request, 0).dump(), [=] { askUntilAnswered(request, onReply); });
    };
    const auto answered = [=](const typename Request::Reply& reply) {
        if (reply.refused) return fail();
        detail::noteAnswered();
        onReply(reply);
    };
    detail::noteAsked();
    NetworkManager::sendPack(Owner::none(), request, Wait::None, answered, fail);
}

}  // namespace salient::PlayerInfo
