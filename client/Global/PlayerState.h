#pragma once

#include "client/Global/PlayerInfo.h"

// For this folder, which alone changes what the player has.

namespace salient {

/// The state behind `PlayerInfo::state`, for whoever is about to change it: it is announced as changed.
PlayerState& playerState();
/// Announces that something shown with `keepShown` has changed that is no part of `PlayerState`.
void announceChange();

// The records to change; null for what the player doesn't have.

SoldierSnap* storedCard(Id soldierID);
GuanKaSnap* storedStage(int guanKaTempID);
CommanderEntry* storedCommander(int leaderTempID);
CommanderEntry* storedOwnedCommander(Id leaderID);

/// Takes in the saved line-up. If other troops stand in it than before, the working list of the line-up strip follows:
/// it keeps its order, who has left leaves it too, and newcomers come last. Otherwise it keeps what the player has
/// picked.
void storeLineUp(std::vector<FormationGridSnap> lineUp);

}  // namespace salient
