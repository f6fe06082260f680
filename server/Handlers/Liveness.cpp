// Daily liveness: the day's routine tasks give points, and the points open rewards.

#include "common/Data/DataManager.h"
#include "common/Protocol/Vitality.h"
#include "common/Rules/LivenessTiers.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Goals.h"
#include "server/Game/Welfare.h"

namespace salient::server {
namespace {

using LivenessState = GetAllVitalityRequest::Reply;

// Keeps a player's daily tasks and the reward tiers claimed for them. Deeds reach
// countForLiveness, which records progress, and describeLiveness joins those records with the task
// table into the state that the other handlers work from. Points are not stored but added up anew
// each time, so only the claimed mask and the task records need resetting when a day begins.
struct Liveness {
    static constexpr std::string_view kKey = "liveness";
    int claimed = 0;                 ///< The mask of tiers.
    std::vector<VitalitySnap> done;  ///< The tasks that deeds have advanced today.
    FIELDS(claimed, done)
};

int pointsOf(const std::vector<VitalitySnap>& tasks) {
    int points = 0;
    for (const VitalitySnap& task : tasks) {
        const Row& row = DataManager::requireItem("HuoYueTemp", "tempID", task.tempID);
        // A task counts in full or not at all: two of three times give no points, and a row whose
        // isUse is not 1 gives none even when finished.
        const bool counts = row.integer("isUse") == 1 && task.finishTimes >= row.integer("totalNumber");
        if (counts) points += row.integer("score");
    }
    return points;
}

LivenessState describeLiveness(Player& player, const GetAllVitalityRequest&) {
    const Liveness& liveness = player.state<Liveness>();
    LivenessState state{.levelStep = liveness.claimed};
    for (const Row* row : DataManager::getTempData("HuoYueTemp")) {
        const int tempID = row->integer("tempID");
        const VitalitySnap* done = findBy(liveness.done, &VitalitySnap::tempID, tempID);
        // Every task of the table is listed. One without a record starts from 0, and Goal also
        // gets the player to work out the progress.
        state.vitalitySnapList.push_back({tempID, Goal(*row).progress(done ? done->finishTimes : 0, player)});
    }
    state.totalScore = pointsOf(state.vitalitySnapList);
    return state;
}

GetVitalityRewardRequest::Reply claimLivenessTier(Player& player, const GetVitalityRewardRequest& request) {
    const int tier = given(request.levelStep);
    // A tier that is not in the table is refused here, before the mask is touched.
    const Row& row = found(DataManager::getDataItem("RewardTemp", "rewardLevel", tier));
    const LivenessState state = describeLiveness(player, {});
    refuseUnless(!LivenessTiers::isClaimed(state.levelStep, tier), "奖励已经领取");
    refuseUnless(state.totalScore >= LivenessTiers::lowest(tier), "活跃度不足");
    int& claimed = player.state<Liveness>().claimed;
    // Sets this tier's bit and leaves the others, so tiers can be claimed in any order once the
    // points suffice.
    claimed |= LivenessTiers::bit(tier);
    grant(player, row.text("rewardItems"));
    markAgain(player, CommonRedPoint::Type::Activity);
    // Claiming is itself a deed, so it is announced after the claim is stored.
    player.announce(DeedDone{Deed::ClaimLiveness});
    return {.levelStep = claimed};
}

void countForLiveness(Player& player, const DeedDone& deed) {
    std::vector<VitalitySnap>& done = player.state<Liveness>().done;
    // The loop walks a freshly built list, not the records, so adding to done inside it is
    // harmless.
    for (const VitalitySnap& task : describeLiveness(player, {}).vitalitySnapList) {
        const Goal goal(DataManager::requireItem("HuoYueTemp", "tempID", task.tempID));
        const int times = goal.progress(task.finishTimes, deed);
        // Only tasks that this deed moves forward get a record and a message.
        if (times == task.finishTimes) continue;
        VitalitySnap* record = findBy(done, &VitalitySnap::tempID, task.tempID);
        // The pointer leads into the vector and holds only until the next insertion, so it is used
        // within this round alone.
        if (!record) record = &done.emplace_back(VitalitySnap{.tempID = task.tempID});
        record->finishTimes = times;
        // Described again because the new count may have finished the task and raised the total.
        const LivenessState state = describeLiveness(player, {});
        player.push(VitalityItemNotify{.levelStep = state.levelStep, .totalScore = state.totalScore, .snap = *record});
    }
}

void markLiveness(Player& player, const RewardsCounted& counted) {
    const LivenessState state = describeLiveness(player, {});
    for (int tier = 1; tier <= LivenessTiers::kCount; ++tier) {
        // Tiers count from 1, the table of points from 0.
        const bool isOpen = state.totalScore >= LivenessTiers::kOfTab[tier - 1];
        if (isOpen && !LivenessTiers::isClaimed(state.levelStep, tier)) {
            // One mark covers all tiers, so the first that can be claimed ends the search.
            return counted.due.push_back(CommonRedPoint::Type::Activity);
        }
    }
}

void beginLivenessDay(Player& player, const DayBegan&) {
    // Cleared before the state is described, so that the client is sent the new day's figures.
    player.state<Liveness>() = {};
    LivenessState state = describeLiveness(player, {});
    player.push(VitalityNotify{.levelStep = state.levelStep,
                               .totalScore = state.totalScore,
                               .vitalitySnapList = std::move(state.vitalitySnapList)});
}

const Registration livenessHandlers{describeLiveness, claimLivenessTier, countForLiveness, markLiveness,
                                    beginLivenessDay};

}  // namespace
}  // namespace salient::server
