/*
 * Lowers the guild's mark once no boss in a list can be attacked, with the list either given by
 * the caller or requested from the server; it does not raise the mark.
 */
#include "client/Global/RedPointSystem/GuildRed.h"

#include <algorithm>

#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Network/NetworkManager.h"
#include "common/Data/DataManager.h"

namespace salient::GuildRed {

bool update(const std::vector<BossSnap>& bosses) {
    const bool canAttack = std::ranges::any_of(bosses, [](const BossSnap& boss) {
        const Row& row = DataManager::requireItem("GuildBossTemp", "bossTempID", boss.guanKaBossTempID);
        // With a number of 3, a boss at 2 bossTimes still counts and one at 3 does not. An empty
        // list gives false.
        return boss.isOpenAttack && row.integer("number") > boss.bossTimes;
    });
    if (!canAttack) CommonRedPoint::remove(CommonRedPoint::Type::Guild);
    return canAttack;
}

void ask() {
    NetworkManager::sendPack(Owner::none(), BossListRequest{}, Wait::None, [](const BossListRequest::Reply& reply) {
        // A refusal says nothing about the bosses, so the mark stays as it was.
        if (!reply.refused) update(reply.bossSnapList);
    });
}

}  // namespace salient::GuildRed
