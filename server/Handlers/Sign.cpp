#include "common/Protocol/Sign.h"

#include <algorithm>

#include "base/Clock.h"
#include "server/Game/Events.h"
#include "server/Game/Player.h"

namespace salient::server {
namespace {

/// How long each of a day's online rewards takes, in seconds.
constexpr int kOnlineWaits[] = {300, 600, 900, 1800, 3600};

struct OnlineRewards {
    static constexpr std::string_view kKey = "onlineRewards";
    int claimed = 0;
    std::int64_t waitingSince = 0;  ///< Seconds since the epoch; 0 until the day's first look.
    FIELDS(claimed, waitingSince)
};

OnlineReply describeOnlineRewards(Player& player, const OnlineLeftTimeRequest&) {
    OnlineRewards& rewards = player.state<OnlineRewards>();
    if (rewards.waitingSince == 0) rewards.waitingSince = base::Clock::now();
    if (rewards.claimed >= std::ssize(kOnlineWaits)) return {.step = rewards.claimed};
    const std::int64_t left = rewards.waitingSince + kOnlineWaits[rewards.claimed] - base::Clock::now();
    return {.left = static_cast<int>(std::max<std::int64_t>(0, left)), .step = rewards.claimed};
}

void renewOnlineRewards(Player& player, const DayBegan&) {
    player.state<OnlineRewards>() = {};
}

const Registration signHandlers{describeOnlineRewards, renewOnlineRewards};

}  // namespace
}  // namespace salient::server
