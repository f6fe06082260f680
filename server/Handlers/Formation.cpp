/*
 * Changes which cards stand in the player's line-up and at which places. Apart from the plain
 * saving of an order, each handler works on its own list of slots and hands it to commit, which
 * refuses an empty one, stores it and answers with the formation as it then stands. Until then the
 * player's formation is untouched. A card that newly enters must be one of the player's own, and a
 * serial of 0 means that it has no place yet.
 */
#include "common/Protocol/Formation.h"

#include "common/Rules/LineUp.h"
#include "server/Game/Army.h"
#include "server/Game/Mercenaries.h"
#include "server/Game/Player.h"
#include "server/Game/Training.h"

namespace salient::server {
namespace {

ChangeFormationRequest::Reply saveFormation(Player& player, const ChangeFormationRequest& request) {
    setFormation(player, LineUp::inOrderOf(player.formation, request.formationGridSnaps));
    return {.result = 1};
}

FormationReply commit(Player& player, std::vector<FormationGridSnap> slots) {
    refuseUnless(!slots.empty(), "至少上阵一张卡牌");
    setFormation(player, std::move(slots));
    return {.result = 1, .formationGridSnaps = player.formation};
}

const SoldierSnap& ownCard(const Player& player, Id soldierID) {
    return found(player.findSoldier(soldierID), "部队不存在");
}

FormationGridSnap& slotOf(std::vector<FormationGridSnap>& slots, const std::optional<Id>& soldierID) {
    return found(findBy(slots, &FormationGridSnap::soldierID, given(soldierID)), "部队未上阵");
}

/// Cards that stay keep the places to which the player has dragged them; the new ones get what is left.
FormationReply fieldList(Player& player, const FilterFormationRequest& request) {
    std::vector<FormationGridSnap> slots;
    for (Id id : request.soldierIDs) {
        const FormationGridSnap* held = findBy(player.formation, &FormationGridSnap::soldierID, id);
        slots.push_back(held ? *held : FormationGridSnap{.soldierID = id});
    }
    // A second pass is needed because every kept place must be in the list before a free one is
    // sought. Otherwise a new card named first could be given the place of a kept card named after
    // it.
    for (FormationGridSnap& slot : slots) {
        if (slot.serial == 0) slot.serial = bestFreeSerial(ownCard(player, slot.soldierID), slots);
    }
    player.announce(LineUpPicked{});
    return commit(player, std::move(slots));
}

FormationReply putOn(Player& player, const OnFormationRequest& request) {
    const SoldierSnap& card = ownCard(player, given(request.soldierID));
    std::vector<FormationGridSnap> slots = player.formation;
    slots.push_back({.serial = bestFreeSerial(card, slots), .soldierID = card.soldierID});
    return commit(player, std::move(slots));
}

FormationReply takeOff(Player& player, const OffFormationRequest& request) {
    std::vector<FormationGridSnap> slots = player.formation;
    const Byte serial = slotOf(slots, request.soldierID).serial;
    // Slots are removed by place, not by card. Taking off the last card leaves the list empty,
    // which commit refuses.
    std::erase_if(slots, [&](const FormationGridSnap& slot) { return slot.serial == serial; });
    return commit(player, std::move(slots));
}

FormationReply exchange(Player& player, const ExchangeFormationRequest& request) {
    std::vector<FormationGridSnap> slots = player.formation;
    // Only the id changes, so the new card inherits the place of the one it relieves.
    slotOf(slots, request.offSoldierID).soldierID = ownCard(player, given(request.onSoldierID)).soldierID;
    return commit(player, std::move(slots));
}

const Registration formationHandlers{saveFormation, fieldList, putOn, takeOff, exchange};

}  // namespace
}  // namespace salient::server
