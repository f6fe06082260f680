#pragma once

namespace salient::MailRed {

/// Asks the server for the mail and counts the unread into `PlayerInfo::mailUnreadNum`.
void updateNewMail();
bool isHasRed();

}  // namespace salient::MailRed
