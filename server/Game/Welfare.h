#pragma once

#include <vector>

#include "common/Data/ActivityTab.h"
#include "common/Data/RedPoint.h"
#include "server/Game/Player.h"

// What the features that hand out rewards without a fight share.
namespace salient::server {

/// Asks what the player could have for nothing right now, a reward or a draw. Each feature adds the red points of its
/// own; a listener must not change anything. The red points are pushed when the client asks for them, and once when a
/// reward becomes due in play.
///
///     void markLevelGifts(Player& player, const RewardsCounted& counted) {
///         if (hasGift(player)) counted.due.push_back(CommonRedPoint::Type::Levelpack);
///     }
struct RewardsCounted {
    std::vector<CommonRedPoint::Type>& due;
};

/// To be called when a reward has been claimed. The client then clears its mark, so if another reward waits there, the
/// mark is pushed again after the reply.
void markAgain(Player& player, CommonRedPoint::Type mark);

/// Asks which tabs of the activity window have nothing left for the player. Each feature adds its own.
struct ClosedTabsWanted {
    std::vector<ActivityTab>& closed;
};

}  // namespace salient::server
