/*
 * Offers each player timed events whose windows are counted from the making of the role, and pays
 * the reward of each event once. The events are rows of `ActivityTemp`; the player's state holds
 * only the starting time and the tempIDs already claimed. `periodOf` turns a row into a window,
 * and `rewardOf` combines window, goal and claims into one status. The list and the claim both go
 * by that status, so what is shown as open is what can be taken.
 */
#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Activity.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Goals.h"
#include "server/Game/Moments.h"

namespace salient::server {
namespace {

constexpr std::int64_t kMsPerDay = 24 * 3600 * 1000;

struct SpecialEvents {
    static constexpr std::string_view kKey = "specialEvents";
    std::int64_t since = 0;           ///< When the role was made, in milliseconds since the epoch.
    std::vector<std::int64_t> later;  ///< See `keepBegun`.
    // The tempIDs of events whose reward has been taken.
    std::vector<int> claimed;
    FIELDS(since, later, claimed)
};

// In milliseconds since the epoch. The opening moment belongs to the period, the closing one does
// not.
struct Period {
    std::int64_t open;
    std::int64_t close;
};

// `keepBegun` has to run before `since` is read. With `openDay` 2 and `days` 3, the event opens
// 172,800,000 ms after `since` and closes 432,000,000 ms after it.
Period periodOf(Player& player, const Row& event) {
    auto& events = player.state<SpecialEvents>();
    keepBegun(events.since, events.later, base::Clock::nowMs());
    const std::int64_t open = events.since + event.integer("openDay") * kMsPerDay;
    return {open, open + event.integer("days") * kMsPerDay};
}

// The numbers go to the client as `rewardType`, so they must keep their values.
enum class EventReward { None = 0, Claimed = 1, Open = 2 };

// Claims are looked at first, so a taken reward still counts as claimed when its goal or period no
// longer holds.
EventReward rewardOf(Player& player, const Row& event) {
    if (std::ranges::count(player.state<SpecialEvents>().claimed, event.integer("tempID")) > 0) {
        return EventReward::Claimed;
    }
    const auto [open, close] = periodOf(player, event);
    const bool isOn = open <= base::Clock::nowMs() && base::Clock::nowMs() < close;
    // An event without a reward is never open, and so `takeEventReward` refuses it.
    return isOn && !event.text("reward").empty() && Goal(event).isMetBy(player) ? EventReward::Open : EventReward::None;
}

/// The client shows the part after the star.
std::string rewardText(const Row& event) {
    const std::string& reward = event.text("reward");
    return reward.empty() ? "" : event.text("tempID") + "*" + reward;
}

/// Those that are over are left out.
GetAllActivityRequest::Reply listSpecialEvents(Player& player, const GetAllActivityRequest&) {
    GetAllActivityRequest::Reply reply{.currentTime = base::Clock::nowMs()};
    for (const Row* event : DataManager::getTempData("ActivityTemp")) {
        const auto [open, close] = periodOf(player, *event);
        // Events that are yet to open stay in the list, with their dates.
        if (close <= reply.currentTime) continue;
        reply.activitySnaps.push_back({.tempID = event->integer("tempID"),
                                       .name = event->text("name"),
                                       .title = event->text("title"),
                                       .content = event->text("content"),
                                       .tip = event->text("tip"),
                                       .openDates = open,
                                       .closeDates = close,
                                       .reward = rewardText(*event),
                                       .rewardType = static_cast<int>(rewardOf(player, *event))});
    }
    return reply;
}

/// What is granted follows from the event alone, whatever reward the request names.
void takeEventReward(Player& player, const GetRewardRequest& request) {
    const Row& event = found(DataManager::getDataItem("ActivityTemp", "tempID", given(request.tempID)), "活动不存在");
    // This one status covers the period, the goal and an earlier claim.
    refuseUnless(rewardOf(player, event) == EventReward::Open, "奖励不可领取");
    player.state<SpecialEvents>().claimed.push_back(*request.tempID);
    grant(player, event.text("reward"));
}

void startSpecialEvents(Player& player, const RoleCreated&) {
    player.state<SpecialEvents>().since = base::Clock::nowMs();
}

const Registration specialEventHandlers{listSpecialEvents, takeEventReward, startSpecialEvents};

}  // namespace
}  // namespace salient::server
