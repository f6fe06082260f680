#pragma once

#include <functional>
#include <vector>

namespace salient {
struct MailSnap;
}

namespace salient::MailRed {

/// Asks the server for the mail and counts the unread into `PlayerInfo::mailUnreadNum`.
/// `done` follows if that succeeds.
void updateNewMail(std::function<void()> done = nullptr);
/// The same for a whole mailbox that is at hand.
void countUnread(const std::vector<MailSnap>& mailbox);
bool isHasRed();

}  // namespace salient::MailRed
