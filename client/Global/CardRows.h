#pragma once

#include <map>
#include <optional>
#include <span>

#include "common/Data/DataManager.h"
#include "common/Protocol/Formation.h"

namespace salient {

/// A troop card with its template rows.
struct CardData {
    const Row* soldier;  ///< Of `SoldierTemp`; never null.
    const Row* level;    ///< Of `SoldierLevelProperty`, at the card's level; never null.
    SoldierSnap serverData;

    Occupation occupation() const { return Occupation{soldier->integer("occupation")}; }
    /// Its `SoldierJieDuanFusion` row, with its name and look at its advance stage.
    const Row& fusion() const;
};

namespace DataManager {

/// One of the player's cards, or one of `cards`. Nothing when there is no such card or its template is unknown.
std::optional<CardData> getDataBySoldierID(Id soldierID);
std::optional<CardData> getDataBySoldierID(Id soldierID, std::span<const SoldierSnap> cards);

/// The cards of the player's saved line-up, or of another line-up, by their slots' serials.
std::map<int, CardData> getFormationGrid();
std::map<int, CardData> getFormationGrid(std::span<const SoldierSnap> cards, std::span<const FormationGridSnap> lineUp);

}  // namespace DataManager
}  // namespace salient
