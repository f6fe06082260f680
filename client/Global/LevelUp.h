#pragma once

#include "client/Com/Routes/LevelUp.h"

namespace salient::PlayerInfo {

/// False while a result screen, which shows level-ups itself, is open.
extern bool& POP_LVUP_LAYER;
/// The sweeps in flight: 0, 1 or 3.
extern int& WIPE_OUT_TIMES;

/// The experience that takes a player from `level` to the next; 0 for a level without a row.
int expNeededAt(int level);

/// What a rise in level brings. The command points count from those that the player has now.
LevelUpInfo describeLevelUp(int oldLevel, int newLevel);

/// Puts the level-up popup on `host`. One tap ends its animation and the next closes it, as ten seconds do.
void showLvUpLayer(Node& host, const LevelUpInfo& info, std::function<void()> closed);

/// Shows the level-up popup on the running scene, once a sweep in flight has had its time and no other celebration is
/// on stage. It is dropped when the scene changes first, or when a result screen is open then.
void popLvUpLayer(int oldLevel, int newLevel);

}  // namespace salient::PlayerInfo
