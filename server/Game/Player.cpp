/*
 * Binds a role's account to its store, and after changes refreshes the army and announces them.
 */
#include "server/Game/Player.h"

#include "server/Game/Army.h"
#include "server/Game/Events.h"

namespace salient::server {

Player::Player(Store& store, int zoneID, Id roleID, base::Random& random)
    : own_(store, roleID), zone_(store, Id{zoneID}), random_(random) {
    Account& account = *this;
    own_.bind("account", account);
    fitToContent(account);
    before_ = settled_ = account;
}

void Player::settle() {
    Account& account = *this;
    if (reflect::equal(reflect::valueOf(account), reflect::valueOf(settled_))) return;
    refreshArmy(account);
    announce(AccountChanged{});
    // Copied last, so what the refresh and the listeners changed does not count as new next time.
    settled_ = account;
}

}  // namespace salient::server
