#pragma once

// The speed button and the auto-battle button of battles and tactical maps.

namespace salient::Tool {

/// Back to normal speed, on leaving a battle or a map. The player's choice stays.
void setInitGameSpeed();
/// Applies the speed that the player chose last.
void setSaveGameSpeed();
/// Goes to the next speed that the player's level allows, and remembers it. A locked one is told in a toast.
void setGameSpeed();
/// The speed button's picture for the speed chosen.
const char* gameSpeedIcon();

/// Whether auto-battle may start; a no is explained in a toast.
bool mayAutoFight();
/// The same on starting it: the first yes of a run spends a ticket.
bool canAutoFight();
/// How many of an item the bag holds.
int getItemNum(int goodsTempID);

}  // namespace salient::Tool
