/*
 * Queues a fight's report in the Outbox so that it goes out only while the role that fought is in
 * the game.
 */
#include "client/Global/Reports.h"

#include "client/Global/Login.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Recovery.h"
#include "client/Network/Outbox.h"

namespace salient::PlayerInfo {

Id detail::reportingRole() {
    return state.player.playerID;
}

void detail::repeatReport(Id role, std::function<void()> send) {
    const auto isInGame = [role] { return isLoggedIn() && isConnected() && state.player.playerID == role; };
    Outbox::add(isInGame, std::move(send));
    // A successful resync raises resyncCount, by which sendReport tells a final refusal.
    if (isLoggedIn()) resync();
}

}  // namespace salient::PlayerInfo
