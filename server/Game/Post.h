#pragma once

#include "common/Protocol/Mail.h"
#include "server/Game/Player.h"

namespace salient::server {

/// Delivers a mail, filling in its id, receiver and time.
void sendMail(Player& player, MailSnap mail);
int countUnreadMail(Player& player);

}  // namespace salient::server
