/*
 * Joins troop cards from the server with their template rows. The lookups by id find a card in the
 * player's own list or in a given one, and both pass it to `withRows`; the two grids call them
 * once for each slot. The result holds its own copy of the card but only points to the rows.
 */
#include "client/Global/CardRows.h"

#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"

namespace salient {

const Row& CardData::fusion() const {
    return DataManager::requireItem("SoldierJieDuanFusion", "tempID", serverData.tempID, "jieDuan", serverData.jieDuan);
}

namespace DataManager {
namespace {

std::optional<CardData> withRows(const SoldierSnap* card) {
    // A missing card and an unknown template both end in an empty result, whereas the level row is
    // required once the template is known.
    const Row* soldier = card ? getRoleProperty(card->tempID) : nullptr;
    if (!soldier) return std::nullopt;
    return CardData{soldier, &requireItem("SoldierLevelProperty", "soldierTempID", card->tempID, "level", card->level),
                    *card};
}

}  // namespace

std::optional<CardData> getDataBySoldierID(Id soldierID) {
    return withRows(PlayerInfo::findCard(soldierID));
}

std::optional<CardData> getDataBySoldierID(Id soldierID, std::span<const SoldierSnap> cards) {
    return withRows(findRecord(cards, &SoldierSnap::soldierID, soldierID));
}

std::map<int, CardData> getFormationGrid() {
    std::map<int, CardData> grid;
    for (const FormationGridSnap& slot : PlayerInfo::state.formationGridSnapList) {
        // A slot whose card isn't found gets no entry, so serials may have gaps. If two slots
        // share a serial, the later one wins.
        if (const auto card = getDataBySoldierID(slot.soldierID)) grid.insert_or_assign(slot.serial, *card);
    }
    return grid;
}

std::map<int, CardData> getFormationGrid(std::span<const SoldierSnap> cards,
                                         std::span<const FormationGridSnap> lineUp) {
    std::map<int, CardData> grid;
    for (const FormationGridSnap& slot : lineUp) {
        if (const auto card = getDataBySoldierID(slot.soldierID, cards)) grid.insert_or_assign(slot.serial, *card);
    }
    return grid;
}

}  // namespace DataManager
}  // namespace salient
