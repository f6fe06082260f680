/*
 * Feeds hand-made server messages and states to the liveness functions. A tier's state follows
 * from the points reached and from a bit mask of the tiers already collected, and the task list
 * follows from the snaps that the news updates.
 */
#include "client/Global/DailyLiveness.h"

#include <gtest/gtest.h>

#include "common/Rules/LivenessTiers.h"

namespace salient::DailyLiveness {
namespace {

std::vector<Tier> tiersOf(const State& state, const LivenessTiers::Points& points) {
    std::vector<Tier> tiers;
    // Tiers count from 1, so tier 1 lands at index 0.
    for (int tier = 1; tier <= LivenessTiers::kCount; ++tier) tiers.push_back(tierState(state, points, tier));
    return tiers;
}

TEST(DailyLiveness, TheTiersOfBothScreensFollowOneMask) {
    using enum Tier;
    // A levelStep of 5 is binary 101: tiers 1 and 3 are collected. The 36 points also reach tier
    // 2, which still waits, but not tier 4.
    const State state{.levelStep = 5, .totalScore = 36};
    EXPECT_EQ(tiersOf(state, LivenessTiers::kOfTab),
              (std::vector{collected, uncollected, collected, unfinish, unfinish, unfinish}));
    EXPECT_EQ(tiersOf({.totalScore = 36}, LivenessTiers::kOfPopup),
              (std::vector{uncollected, uncollected, unfinish, unfinish, unfinish, unfinish}));
    EXPECT_TRUE(hasUncollected(state, LivenessTiers::kOfTab));
    EXPECT_FALSE(hasUncollected({.levelStep = 3, .totalScore = 36}, LivenessTiers::kOfPopup));
}

TEST(DailyLiveness, NewsChangeTheTasksOfAStateThatIsKnown) {
    std::optional<State> state;
    const VitalityItemNotify draws{.totalScore = 25, .snap = {107, 9}};
    update(state, draws);
    // News about one item cannot stand for the whole state, so it is dropped while none is known.
    EXPECT_FALSE(state);

    update(state, VitalityNotify{.totalScore = 10, .vitalitySnapList = {{101, 1}, {107, 1}}});
    update(state, draws);
    // The unknown task 999 adds no entry, but the new total still counts.
    update(state, VitalityItemNotify{.totalScore = 35, .snap = {999, 1}});
    EXPECT_EQ(state->totalScore, 35);
    EXPECT_EQ(state->vitalitySnapList.size(), 2U);
    const std::vector<Task> all = tasks(*state);
    const auto task = std::ranges::find(all, 107, &Task::tempID);
    ASSERT_NE(task, all.end());
    EXPECT_TRUE(task->isFinished());
    EXPECT_EQ(task->finishTimes, task->totalNumber) << "no more than it takes";
}

}  // namespace
}  // namespace salient::DailyLiveness
