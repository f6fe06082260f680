#pragma once

#include "common/Protocol/Mail.h"
#include "server/Game/Player.h"

namespace salient::server {

/// Delivers a mail, filling in its id and receiver. It tells of this moment unless it has a date.
void sendMail(Player& player, MailSnap mail);
int countUnreadMail(Player& player);

}  // namespace salient::server
