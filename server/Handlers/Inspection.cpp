// Looking at other players' armies.

#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Qualifying.h"
#include "server/Game/OtherPlayers.h"
#include "server/Game/Robberies.h"

namespace salient::server {
namespace {

// Shows another player's formation or a single card of his. For a formation, fucID decides how
// roleID is read: as a player's id, or as a place among the robbery targets, with ext as a further
// number for targetAt. Any other fucID is refused.
const Account* ownerOf(Player& player, const LookFormationRequest& request) {
    const Id id = given(request.roleID);
    if (request.fucID == LookFormationRequest::kByPlayerId) return findAccount(player, id);
    refuseUnless(request.fucID == LookFormationRequest::kByRobberyPlace);
    return findOtherPlayer(targetAt(player, Tool::toInt(given(request.ext)), static_cast<int>(id.value())).fighterID);
}

LookFormationRequest::Reply showFormation(Player& player, const LookFormationRequest& request) {
    const Account* other = ownerOf(player, request);
    // A player who is not found gives an empty reply here, whereas showCard refuses with a
    // message.
    if (!other) return {};
    const LeaderSnap& leader = other->leader();
    return {.formationGridSnaps = other->formationWithCards(),
            .otherPlayerID = other->record.playerID,
            .leaderName = DataManager::requireItem("ZhiHuiGuanTemp", "leaderTempID", leader.tempID).text("name"),
            .level = other->record.level,
            .jieDuan = leader.jieDuan,
            .leaderID = leader.tempID,
            .camp = other->record.camp};
}

SoldierReply showCard(Player& player, const SeeSoldierDetailRequest& request) {
    // The card is looked up within this owner's account, so the soldier's id must belong to him.
    const Account& owner = found(findAccount(player, given(request.berID)), "无此玩家信息!");
    return {.snap = found(owner.findSoldier(given(request.soldierID)), "部队不存在")};
}

const Registration inspectionHandlers{showFormation, showCard};

}  // namespace
}  // namespace salient::server
