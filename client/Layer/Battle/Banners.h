#pragma once

#include <functional>

#include "client/Layer/Battle/BattleHalf.h"
#include "client/Layer/Battle/SidePanel.h"

// The banners on which commanders appear.

namespace salient {

/// Sets both leaders against each other in the middle of the screen, and calls back as they leave.
void playVersusBanner(Node& parent, const Leader& player, const Leader& enemy, std::function<void()> leaving);

/// A leader calls out a commander skill on his half. Calls back when the banner is gone.
void playCommanderBanner(BattleHalf& half, const Leader& leader, int skillID, std::function<void()> done);

}  // namespace salient
