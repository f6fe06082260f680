#pragma once

#include <functional>

#include "client/Com/Engine.h"
#include "common/Protocol/PlayerRecords.h"

namespace salient {

/// The level at which neither the player nor a troop gains any more.
inline constexpr int kTopLevel = 100;

/// How full an experience bar is; empty when the level needs none.
float expPercent(int exp, int needed);

/// The player's page of a victory. It fades in while his experience bar runs up, once round for every level gained.
class PlayerGainPanel : public Node {
public:
    PlayerGainPanel(const PlayerExpSnap& gain, bool isHurried, std::function<void()> done);

private:
    void showStanding(int level, int exp);
};

}  // namespace salient
