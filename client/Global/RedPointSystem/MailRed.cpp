#include "client/Global/RedPointSystem/MailRed.h"

#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "common/Protocol/Mail.h"

namespace salient::MailRed {

void updateNewMail() {
    NetworkManager::sendPack(Owner::none(), GetAllMailRequest{}, Wait::None, [](const GetAllMailRequest::Reply& reply) {
        if (reply.refused) return;
        PlayerInfo::mailUnreadNum = static_cast<int>(std::ranges::count(reply.mailSnaps, false, &MailSnap::isRead));
    });
}

bool isHasRed() {
    return PlayerInfo::mailUnreadNum > 0;
}

}  // namespace salient::MailRed
