/*
 * Checks which level gifts are on offer as the lower ones are taken.
 */
#include "client/Layer/Welfare/LevelGiftOrder.h"

#include <gtest/gtest.h>

namespace salient {
namespace {

using Levels = std::vector<int>;

TEST(LevelGiftOrder, HoldsTheHighestBackUntilTheirTurn) {
    const Levels gifts{5, 95, 100, 105, 110};
    struct Case {
        Levels taken;
        Levels left;
    };
    // Here 105 waits until 100 is taken, and 110 until 105. The taken 102 matches no gift and
    // leaves nothing on offer.
    for (const Case& c : {Case{{}, {5, 95, 100}},
                          {{5}, {95, 100}},
                          {{5, 95, 100}, {105}},
                          {{5, 95, 100, 105}, {110}},
                          {{5, 95, 100, 105, 110}, {}},
                          {{5, 95, 102}, {}}}) {
        EXPECT_EQ(levelGiftsLeft(gifts, c.taken), c.left);
    }
}

}  // namespace
}  // namespace salient
