#pragma once

#include <map>
#include <optional>
#include <span>
#include <vector>

#include "client/Com/Army.h"
#include "common/Data/Row.h"
#include "common/Protocol/Formation.h"
#include "common/Rules/CommanderSkill.h"
#include "common/Stats/CardStats.h"

// What many screens ask about the player's troops.

namespace salient {

enum class TemplateUse { InFormation = 1, Owned = 2, NotOwned = 3 };

namespace Tool {

/// The stats that a card shows, with the player's commander and achievements. It may be another player's; equipment
/// and group skills count only for the player's own.
SoldierProperty soldierProperty(const SoldierSnap& card);
/// The same for one of the player's cards, which must exist.
SoldierProperty soldierProperty(Id soldierID);
/// The same for a troop template at level 1, and at `star` or else its own.
SoldierProperty soldierProperty(int tempID, std::optional<int> star = std::nullopt);

/// The saved line-up in the strip's order, with the hired unit (in slot 9 unless he has one). A battle on a tactical
/// map gets those who are on the map.
PlayCard createPlayerCard(const std::optional<MainStats>& addition = std::nullopt);
/// The whole saved line-up, without stars, and with the hired unit if he has a slot.
PlayCard createPlayerCardFormation(const std::optional<MainStats>& addition = std::nullopt);

/// The saved line-up's entries in the strip's order; all of them as saved when the strip names none.
std::vector<FormationGridSnap> getFormationInNewFormation();
/// Those of them who go to a tactical map, beside the hired unit.
std::vector<FormationGridSnap> getFormationOnMap();
std::vector<LineUpTroop> getFormationID();
TemplateUse getTempIdInFormation(int tempID);

/// The first of the player's cards of a troop; null when he has none.
const SoldierSnap* cardOfTroop(int tempID);
/// The player's cards of an occupation.
std::map<Id, SoldierSnap> getOccupationList(Occupation occupation);
std::vector<SoldierSnap> getOccupationLists(Occupation occupation);
/// Nothing for a card that is not the player's, or an unknown template.
std::optional<Occupation> getOccupationInSoldierID(Id soldierID);
std::optional<Occupation> getOccupationInTempID(int tempID);

/// The rows of a camp, or of an occupation, in their order.
Rows getCampListByTable(int camp, Rows rows);
Rows getOccupationByTable(Occupation occupation, Rows rows);

/// The command points that a troop takes up; nothing for an unknown template.
std::optional<int> getSoldierLevelPoint(int tempID);

}  // namespace Tool
}  // namespace salient
