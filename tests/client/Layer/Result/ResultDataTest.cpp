/*
 * Checks the data behind the result screens: the finish request built from the pickups, the reward
 * list, the dealt cards, the cap badge and the army scores. Each function is called directly with
 * literal input and its return value compared, so no scene has to run. The pickup case alone sets
 * global state, because the request is built from runState, and it resets LoginState before and
 * after.
 */
#include <gtest/gtest.h>

#include "client/Global/LoginState.h"
#include "client/Global/RunState.h"
#include "client/Layer/Result/ArmyStrength.h"
#include "client/Layer/Result/FinishReport.h"
#include "client/Layer/Result/LuckyDraw.h"
#include "client/Layer/Result/TroopGainSheet.h"

namespace salient {
namespace {

using enum Constant::TYPETAB;

TEST(FinishReport, SortsThePickupsIntoFragmentsAndGoods) {
    LoginState::reset();
    // Kind 1 is goods, and equal ids merge: 5001 is sent once with count 2. Kinds 13 and 12 go out
    // as split types 1 and 2, the 13s first, and do not merge, so 301 is sent twice with count 1.
    // Kind 11, the empty entry and the id that is no number are dropped.
    runState.GetThearticleList = {"1,5001", "12,101", "13,301", "11,401", "1,5002", "", "1,x", "1,5001", "13,301"};
    const GuanKaFinishRequest request = stageFinishRequest(2);
    LoginState::reset();

    EXPECT_EQ(request.pickGoodsIDs, (std::vector{5001, 5002}));
    EXPECT_EQ(request.pickGoodsCounts, (std::vector{2, 1}));
    EXPECT_EQ(request.pickSplitType, (std::vector{1, 1, 2}));
    EXPECT_EQ(request.pickSplitIDs, (std::vector{301, 301, 101}));
    EXPECT_EQ(request.pickSplitCounts, (std::vector{1, 1, 1}));
}

TEST(FinishReport, ListsTheRewardsInOrderAndTheMapsGoldLast) {
    // There are two split ids but one type and one count, so 302 has no complete entry and is left
    // out.
    const GuanKaAwardSnap awards{.splitTypes = {13},
                                 .splitIDs = {301, 302},
                                 .splitCounts = {1},
                                 .baoXiangIDs = {8302},
                                 .baoXiangCounts = {2},
                                 .runMonsterAwardTypes = {3},
                                 .runMonsterAwardIDs = {1},
                                 .runMonsterAwardCounts = {3},
                                 .goodsIDs = {2101},
                                 .goodsCounts = {4},
                                 .fixBonusTypes = {2},
                                 .fixBonusIDs = {2},
                                 .fixBonusCounts = {5}};
    const std::vector<RewardEntry> expected{{{SUIPIAN, 301, 1}}, {{GOODS, 8302, 2}}, {{GOOLD, 1, 3}},
                                            {{GOODS, 2101, 4}},  {{MONEY, 2, 5}},    {{MONEY, 2, 350}, true}};
    EXPECT_EQ(rewardEntries(awards, 350), expected);
    EXPECT_TRUE(rewardEntries({}, 0).empty());
}

TEST(LuckyDraw, TheTurnedCardIsTheOneReceived) {
    const auto dealt = [](int target, std::size_t picked) {
        std::vector<GuanKaRandomSnap> cards;
        for (int id : {1, 2, 3}) cards.push_back({.ID = id, .isRandomTarget = id == target});
        std::vector<int> ids;
        for (const auto& face : dealLuckyCards(cards, picked)) ids.push_back(face ? face->ID : 0);
        return ids;
    };
    EXPECT_EQ(dealt(1, 2), (std::vector{2, 3, 1}));
    EXPECT_EQ(dealt(3, 0), (std::vector{3, 1, 2}));
    // With no target among the cards the picked place stays empty, shown here as 0. The others
    // fill the remaining places in order, which leaves none for card 3.
    EXPECT_EQ(dealt(0, 1), (std::vector{1, 0, 2}));
}

TEST(TroopGainSheet, NamesTheFirstCapThatHolds) {
    EXPECT_EQ(capBadge({.level = 100, .jieDuan = 7}, 100), "title/max.png");
    EXPECT_EQ(capBadge({.level = 10, .jieDuan = 1}, 10), "wenzi/zi_02.png");
    // Level 10 earns this badge only while the second argument is still out of reach; at 10 the
    // badge above wins.
    EXPECT_EQ(capBadge({.level = 10, .jieDuan = 1}, 11), "wenzi/zi_01.png");
    EXPECT_EQ(capBadge({.level = 9, .jieDuan = 1}, 11), "");
}

TEST(ArmyStrength, IsMeasuredAgainstTheAdvice) {
    const ArmyFigures army{4, 60, 6, 9, 90, 1, 7};
    EXPECT_EQ(getDataPoint(army, {3, 20, 3, 18, 2, 3}), (std::array{100, 66, 50, 25, 50, 58}));
    EXPECT_EQ(getDataPoint(army, ArmyAdvice::forStage(-1)), (std::array{100, 100, 100, 100, 100, 100}));
}

}  // namespace
}  // namespace salient
