/*
 * Finds an item again by the place where it lies: in the bag, on a soldier or with a leader.
 * whereaboutsOf() takes the place from an older snapshot, and itemAt() looks up what is there now.
 */
#include "client/Layer/Equipment/Piece.h"

#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"

namespace salient {

Whereabouts whereaboutsOf(const GoodsSnap& item) {
    return {item.locationType, item.slotNum, item.soldierID, item.leaderID};
}

std::optional<GoodsSnap> itemAt(const Whereabouts& place) {
    const std::vector<BagGoodsSnap>* places = &PlayerInfo::state.bagGridList;
    if (place.location == Location::Soldier) {
        const SoldierSnap* card = PlayerInfo::findCard(place.soldierID);
        places = card ? &card->soldierEquipslotList : nullptr;
    } else if (place.location == Location::Leader) {
        const CommanderEntry* commander = PlayerInfo::getCommanderByLeaderID(place.leaderID);
        places = commander ? &commander->equipSnapList : nullptr;
    }
    // An unknown owner, a slot without a record and a count of 0 all come out as an empty place.
    const BagGoodsSnap* held = places ? findRecord(*places, &BagGoodsSnap::slotIndex, place.slot) : nullptr;
    return held && held->count > 0 ? held->snap : std::nullopt;
}

}  // namespace salient
