#include "client/Global/RedPointSystem/MailRed.h"

#include "client/Global/PlayerInfo.h"
#include "client/Global/Resync.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/Mail.h"

namespace salient::MailRed {

void updateNewMail(std::function<void()> done) {
    const auto onReply = [done = std::move(done)](const GetAllMailRequest::Reply& reply) {
        if (reply.refused) return PlayerInfo::resync();
        countUnread(reply.mailSnaps);
        if (done) done();
    };
    NetworkManager::sendPack(Owner::none(), GetAllMailRequest{}, Wait::None, onReply, PlayerInfo::resync);
}

void countUnread(const std::vector<MailSnap>& mailbox) {
    PlayerInfo::mailUnreadNum = static_cast<int>(std::ranges::count(mailbox, false, &MailSnap::isRead));
    EventHelper::sendEvent(Constant::Event::NET_MAIL_NUM_UPDATE, {.number = PlayerInfo::mailUnreadNum});
}

bool isHasRed() {
    return PlayerInfo::mailUnreadNum > 0;
}

}  // namespace salient::MailRed
