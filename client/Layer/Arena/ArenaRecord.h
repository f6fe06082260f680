#pragma once

#include "client/Com/Routes/Battle.h"

namespace salient {

/// Plays the record of an arena battle back over the running scene. The arguments lack only the mode.
void playArenaRecord(FightArgs fight);

}  // namespace salient
