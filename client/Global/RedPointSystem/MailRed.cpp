/*
 * Counts the unread mail into the player's state, from a mailbox that is fetched or at hand, and
 * answers the query from that number.
 */
#include "client/Global/RedPointSystem/MailRed.h"

#include "client/Global/PlayerState.h"
#include "client/Global/Resync.h"
#include "common/Protocol/Mail.h"

namespace salient::MailRed {

void updateNewMail() {
    PlayerInfo::askUntilAnswered(GetAllMailRequest{},
                                 [](const GetAllMailRequest::Reply& reply) { countUnread(reply.mailSnaps); });
}

void countUnread(const std::vector<MailSnap>& mailbox) {
    // The count is stored before the event goes out, so a listener finds the same number in the
    // state as in the event.
    playerState().mailUnreadNum = static_cast<int>(std::ranges::count(mailbox, false, &MailSnap::isRead));
    EventHelper::sendEvent(Constant::Event::NET_MAIL_NUM_UPDATE, {.number = PlayerInfo::state.mailUnreadNum});
}

bool isHasRed() {
    return PlayerInfo::state.mailUnreadNum > 0;
}

}  // namespace salient::MailRed
