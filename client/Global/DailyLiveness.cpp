/*
 * Turns the server's daily vitality state into task progress and tier states for a screen, and
 * keeps that state current. `follow` ties a screen to it: a full reply replaces the state, a
 * pushed change goes through `update`, and both paths end in `show`. The queries work from the
 * state passed in and cache nothing.
 */
#include "client/Global/DailyLiveness.h"

#include <algorithm>

#include "client/Global/Records.h"
#include "client/Network/NetworkManager.h"
#include "common/Data/DataManager.h"
#include "common/Rules/LivenessTiers.h"

namespace salient::DailyLiveness {

std::vector<Task> tasks(const State& state) {
    std::vector<Task> tasks;
    for (const Row* row : DataManager::getDataInsertTable("HuoYueTemp", "isUse", 1)) {
        const int tempID = row->integer("tempID");
        const int totalNumber = row->integer("totalNumber");
        // A task without a snap has not been begun and counts 0. A count above the total is cut
        // down to it, so 7 of 5 becomes 5.
        const VitalitySnap* snap = findRecord(state.vitalitySnapList, &VitalitySnap::tempID, tempID);
        tasks.push_back({.tempID = tempID,
                         .title = row->text("title"),
                         .score = row->integer("score"),
                         .finishTimes = snap ? std::min(snap->finishTimes, totalNumber) : 0,
                         .totalNumber = totalNumber});
    }
    return tasks;
}

Tier tierState(const State& state, std::span<const int> points, int tier) {
    if (LivenessTiers::isClaimed(state.levelStep, tier)) return Tier::collected;
    // Tiers count from 1 but `points` from 0. With points {30, 60} and a score of 45, unclaimed
    // tier 1 is uncollected and tier 2 unfinished.
    return state.totalScore >= points[tier - 1] ? Tier::uncollected : Tier::unfinish;
}

bool hasUncollected(const State& state, std::span<const int> points) {
    for (int tier = 1; tier <= std::ssize(points); ++tier) {
        if (tierState(state, points, tier) == Tier::uncollected) return true;
    }
    return false;
}

std::vector<Award> rewardsOf(int tier) {
    return Tool::splitActivityAward(DataManager::requireItem("RewardTemp", "rewardLevel", tier).text("rewardItems"));
}

void follow(const Owner& screen, std::optional<State>& state, std::function<void()> show) {
    NetworkManager::keepFresh(screen, GetAllVitalityRequest{}, Wait::None, [&state, show](const State& reply) {
        state = reply;
        show();
    });
    // News of one task may come before the first full state. `update` then leaves the state empty,
    // and `show` is held back.
    EventHelper::addListener(screen, Constant::Event::NET_ACTIVITY_UPDATE, [&state, show](const auto& news) {
        update(state, news);
        if (state) show();
    });
}

void update(std::optional<State>& state, const std::variant<VitalityNotify, VitalityItemNotify>& news) {
    if (const auto* whole = std::get_if<VitalityNotify>(&news)) {
        state = State{.levelStep = whole->levelStep,
                      .totalScore = whole->totalScore,
                      .vitalitySnapList = whole->vitalitySnapList};
        return;
    }
    if (!state) return;
    const auto& item = std::get<VitalityItemNotify>(news);
    // The total is taken over even if the task is not in the list; its snap is then dropped.
    state->totalScore = item.totalScore;
    if (VitalitySnap* snap = findRecord(state->vitalitySnapList, &VitalitySnap::tempID, item.snap.tempID)) {
        *snap = item.snap;
    }
}

}  // namespace salient::DailyLiveness
