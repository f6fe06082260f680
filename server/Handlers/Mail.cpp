/*
 * Keeps each player's mail in one list, oldest first, and lets the player list it, read it and
 * take what is attached. New mail comes in through `sendMail`, which makes room, fills in the id,
 * the receiver and the time, stores the mail and then notifies the client. Mail goes when its
 * attachment is taken or when a newer one needs its place. The number of unread mails is not
 * stored but counted from the list whenever it is asked for or pushed.
 */
#include "common/Protocol/Mail.h"

#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Post.h"

namespace salient::server {
namespace {

/// Beyond this many, the oldest mail that is read and has nothing attached makes room.
constexpr std::size_t kMailboxSize = 50;

struct Mailbox {
    static constexpr std::string_view kKey = "mail";
    std::vector<MailSnap> mails;  ///< In the order in which they came.
    FIELDS(mails)
};

std::vector<MailSnap>& mailsOf(Player& player) {
    return player.state<Mailbox>().mails;
}

// The reference points into the stored list, so it must not be used after a mail has been added or
// erased.
MailSnap& requireMail(Player& player, const std::optional<Id>& mailID) {
    return found(findBy(mailsOf(player), &MailSnap::mailID, given(mailID)), "邮件不存在");
}

void pushUnreadCount(Player& player) {
    player.push(UnreadMailNotify{.number = countUnreadMail(player)});
}

GetAllMailRequest::Reply listMail(Player& player, const GetAllMailRequest&) {
    // A copy, so that `knownAwards` alters only what is shown and the stored attachments keep
    // their text.
    std::vector<MailSnap> mails = mailsOf(player);
    for (MailSnap& mail : mails) mail.mailItem = knownAwards(mail.mailItem);
    return {.mailSnaps = std::move(mails)};
}

GainUnreadMailRequest::Reply countUnread(Player& player, const GainUnreadMailRequest&) {
    return {.number = countUnreadMail(player)};
}

/// No count is pushed: the screen lowers its own.
void readMail(Player& player, const LookMailRequest& request) {
    requireMail(player, request.mailID).isRead = true;
}

void takeAttachment(Player& player, const SingleExtractMailItemRequest& request) {
    // Copied, because the erase below removes the stored mail while its id is still being compared
    // and its `isRead` is needed afterwards.
    const MailSnap mail = requireMail(player, request.mailID);
    refuseUnless(!mail.mailItem.empty(), "该邮件没有附件");
    grant(player, knownAwards(mail.mailItem));
    // The whole mail goes with its attachment, so the same id cannot be used to take it twice.
    std::erase_if(mailsOf(player), [&](const MailSnap& other) { return other.mailID == mail.mailID; });
    // Removing a mail that was already read leaves the unread count as it was.
    if (!mail.isRead) pushUnreadCount(player);
}

void sendMailOfLevel(Player& player, int level) {
    for (const Row* row : DataManager::getDataInsertTable("MailTemp", "level", level)) {
        sendMail(player, {.sender = row->text("sender"),
                          .title = row->text("title"),
                          .content = row->text("content"),
                          .mailType = row->integer("mailType"),
                          .mailItem = row->text("mailItem")});
    }
}

void welcome(Player& player, const RoleCreated&) {
    sendMailOfLevel(player, 1);
}

void congratulate(Player& player, const LevelReached& event) {
    sendMailOfLevel(player, event.level);
}

const Registration mailHandlers{countUnread, listMail, readMail, takeAttachment, welcome, congratulate};

}  // namespace

void sendMail(Player& player, MailSnap mail) {
    std::vector<MailSnap>& mails = mailsOf(player);
    // New mail is appended, so the first match is the oldest. If all are unread or still hold
    // something, nothing is erased and the list grows past the limit: a 51st mail is kept beside
    // the 50.
    const auto spent =
        std::ranges::find_if(mails, [](const MailSnap& old) { return old.isRead && old.mailItem.empty(); });
    if (mails.size() >= kMailboxSize && spent != mails.end()) mails.erase(spent);

    mail.mailID = player.newId();
    mail.receiveID = player.record.playerID;
    const std::int64_t now = base::Clock::nowMs();
    // Zero stands for no time given. A time in the future is brought back to now, and an earlier
    // one is kept.
    if (mail.sendTime == 0 || mail.sendTime > now) mail.sendTime = now;
    // Stored before the count is pushed, so that the count takes in the new mail. The list gets a
    // copy because the notice then moves the original away.
    mails.push_back(mail);
    player.push(NewMailNotify{.snap = std::move(mail)});
    pushUnreadCount(player);
}

int countUnreadMail(Player& player) {
    return static_cast<int>(std::ranges::count(mailsOf(player), false, &MailSnap::isRead));
}

}  // namespace salient::server
