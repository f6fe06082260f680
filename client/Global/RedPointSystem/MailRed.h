#pragma once

#include <vector>

namespace salient {
struct MailSnap;
}

namespace salient::MailRed {

/// Asks the server for the mail and counts the unread into `PlayerInfo::state.mailUnreadNum`.
void updateNewMail();
/// The same for a whole mailbox that is at hand.
void countUnread(const std::vector<MailSnap>& mailbox);
bool isHasRed();

}  // namespace salient::MailRed
