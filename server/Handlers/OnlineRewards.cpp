// The rewards for the time that the player has spent in the game today, taken in order.

#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Sign.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Welfare.h"

namespace salient::server {
namespace {

// claimed counts the rewards taken today and is also the tempID of the last one, since rewards are
// claimed as 1, 2, 3 and so on.
struct OnlineTime {
    static constexpr std::string_view kKey = "onlineTime";
    int seconds = 0;  ///< Today's, in the game.
    std::int64_t countedUntil = 0;
    int claimed = 0;
    FIELDS(seconds, countedUntil, claimed)
};

const Rows& onlineRows() {
    return DataManager::getTempData("OnlineTemp");
}

std::int64_t midnight() {
    base::Clock::LocalTime time = base::Clock::toLocal(base::Clock::now());
    time.hour = time.minute = time.second = 0;
    return base::Clock::fromLocal(time);
}

// After the last claim the index stays on the last row, so there is still a row to read. left is
// zero or negative once the next reward can be taken.
OnlineReply describeOnlineTime(Player& player, const OnlineLeftTimeRequest&) {
    const OnlineTime& online = player.state<OnlineTime>();
    const int last = static_cast<int>(onlineRows().size()) - 1;
    const Row& next = *onlineRows().at(std::min(online.claimed, last));
    return {.left = next.integer("time") - online.seconds, .step = online.claimed};
}

OnlineReply claimOnlineReward(Player& player, const OnlineRewardRequest& request) {
    const Row& row = found(DataManager::getDataItem("OnlineTemp", "tempID", given(request.tempID)));
    OnlineTime& online = player.state<OnlineTime>();
    refuseUnless(*request.tempID > online.claimed, "奖励已经领取");
    // With two rewards claimed, only tempID 3 passes: 1 and 2 are already taken, and 4 has to
    // wait.
    refuseUnless(*request.tempID == online.claimed + 1, "请先领取前面的奖励");
    refuseUnless(row.integer("time") <= online.seconds, "时间未到,无法领取");
    ++online.claimed;
    grant(player, row.text("reward"));
    markAgain(player, CommonRedPoint::Type::OnlineReward);
    return describeOnlineTime(player, {});
}

void markOnlineReward(Player& player, const RewardsCounted& counted) {
    const OnlineReply state = describeOnlineTime(player, {});
    // The step test is needed because left stays at or below zero after the last reward is
    // claimed.
    const bool isDue = state.left <= 0 && state.step < std::ssize(onlineRows());
    if (isDue) counted.due.push_back(CommonRedPoint::Type::OnlineReward);
}

void countOnlineTime(Player& player, const TimePassed& passed) {
    OnlineTime& online = player.state<OnlineTime>();
    const std::int64_t now = base::Clock::now();
    // Counting starts no earlier than midnight, so yesterday's time is left out: counted until
    // 23:50 and called at 00:10, it adds 600 seconds, not 1200.
    const std::int64_t since = std::max(online.countedUntil, midnight());
    if (passed.wasInGame && now > since) online.seconds += static_cast<int>(now - since);
    // This moves on even when the player was not in the game, so that absence is not counted
    // later.
    online.countedUntil = now;
}

// Clears the claims together with the seconds, so the rewards start again from the first.
void beginOnlineDay(Player& player, const DayBegan&) {
    player.state<OnlineTime>() = {};
}

const Registration onlineHandlers{describeOnlineTime, claimOnlineReward, markOnlineReward, countOnlineTime,
                                  beginOnlineDay};

}  // namespace
}  // namespace salient::server
