#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "common/Data/Id.h"
#include "engine/Scene/Ref.h"

namespace salient {
struct FormationGridSnap;
struct HiredUnit;
}  // namespace salient

/// The line-up that the player is editing, and the requests that change the one saved on the server.
///
/// A request waits behind the overlay. When the server agrees, `PlayerInfo` gets the saved line-up and its group-skill
/// bonuses, whatever has become of `owner`, and the working list and the troops' red points follow it; then comes
/// `NET_CARD_UPDATE`, and `done` if the owner lives. When the server refuses, or its reply is lost, the working list is
/// reverted.
namespace salient::Formation {

/// `PlayerInfo::state.NewFormation`, made from the saved line-up on first use. Cards that the player no longer owns are
/// dropped from it.
const std::vector<Id>& workingList();
/// The same, for a strip on which the player picks.
std::vector<Id>& changeWorkingList();

bool isFielded(Id soldierID);
/// Whether a card stands in the saved line-up, whatever the working list says.
bool isSaved(Id soldierID);

/// Drops what was picked and not saved, and has the strips redraw.
void revert();

/// The fight values of the working list's cards together.
int fightValue();

/// Saves the whole working list.
void sendFilterFormation(engine::Owner owner, std::function<void()> done);

/// Saves who stands where on the grid: `slots` has an entry for each slot, without a card for an empty one.
void sendChangeFormation(engine::Owner owner, std::vector<FormationGridSnap> slots, std::function<void()> done);

/// Puts one card on the saved line-up, takes one off, or exchanges two.
void addFormation(engine::Owner owner, Id soldierID, std::function<void()> done);
void downFormation(engine::Owner owner, Id soldierID, std::function<void()> done);
void changeFormation(engine::Owner owner, Id on, Id off, std::function<void()> done);

/// Has a mercenary take part in the next battle, or nobody; and moves him to another slot, if there is one.
void hire(std::optional<HiredUnit> unit);
void placeHired(std::optional<int> serial);

/// The serial of the grid slot for a mercenary: the highest that no saved card holds. Nothing when all are taken.
std::optional<int> freeSerial();

}  // namespace salient::Formation
