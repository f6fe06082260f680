/*
 * Checks how a stage's stars are counted from condition and parameter texts: for the current
 * state, as a standing of won and still open stars, and at the end of a won stage.
 */
#include "common/Rules/FightStarCheck.h"

#include <gtest/gtest.h>

namespace salient {
namespace {

// Bars separate the groups and commas the conditions within one. The first two cases differ in
// curHp alone: 92 keeps the group "1,2" with its parameter 10, while 88 loses that star.
TEST(FightStarCheck, EachGroupWithAnUnmetConditionCostsAStar) {
    const struct {
        std::string_view conditions, parameters;
        StarCheckInput input;
        int stars;
    } cases[] = {
        {"1,2|3|7", "1,10|15|0", {.curHp = 92, .maxHp = 100, .passRound = 10}, 3},
        {"1,2|3|7", "1,10|15|0", {.curHp = 88, .maxHp = 100, .passRound = 10}, 2},
        {"1,2|3|7", "1,29|15|0", {.curHp = 71, .maxHp = 100, .passRound = 15, .isUnitDie = 1}, 0},
        {"2|8|1", "10||", {.isUnitDie = 1}, 2},
        {"4|5|8", "", {.isUnitDie = 2, .isDeathAppear = true, .pickupsSpawned = 1}, 0},
        {"4|5|6", "", {.surplusEnemyNum = 2}, 2},
        {"1,|9|1", "", {}, 1},
        {"1|1", "", {}, 2},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(FightStarCheck(each.conditions, each.parameters).getCurrentStar(each.input), each.stars)
            << each.conditions;
    }
}

TEST(FightStarCheck, AStarIsOpenUntilWhatItAsksForHasBeenPassed) {
    const FightStarCheck check("1|4|6", "");
    StarCheckInput input{.pickupsSpawned = 2, .pickupsCollected = 1, .surplusEnemyNum = 2};
    EXPECT_EQ(check.standing(input), (StarStanding{1, 2}));
    // One passed enemy closes a star for good: the open count falls from 2 to 1 and the won count
    // stays at 1.
    input.enemiesPassed = 1;
    EXPECT_EQ(check.standing(input), (StarStanding{1, 1}));
    input.pickupsCollected = 2;
    EXPECT_EQ(check.standing(input), (StarStanding{2, 0}));
}

TEST(FightStarCheck, AWonStageKeepsOneStar) {
    EXPECT_EQ(FightStarCheck("6|6|6", "").getFinalStar({.surplusEnemyNum = 2}), 1);
}

}  // namespace
}  // namespace salient
