/*
 * Checks how commander equipment grows from fodder and what worn pieces add to the commander's
 * stats. Growth cases run as a table through devour, which returns level, experience, gain and
 * price together. The bonus cases pass the same worn items to bonusOf for two commanders and
 * compare the results.
 */
#include "common/Stats/CommanderEquipment.h"

#include <gtest/gtest.h>

namespace salient {
namespace {

// Pistols of quality 3: level L takes 100 L, and one of level 1 gives 100 as fodder.
GoodsSnap pistol(int level = 1, int exp = 0) {
    return {.goodsTempID = 30003, .level = level, .equipExp = exp};
}

TEST(CommanderEquipment, DevouringProjectsLevelExperienceAndPrice) {
    // Fodder yields the 100 of a new piece plus what its levels have taken: level 3 gives 100 +
    // 100 + 200 = 400. With two new pieces that makes 600, which pays for levels 1, 2 and 3 and
    // ends at level 4 with 0 left. The price is 1500 for each level of fodder, here 5 * 1500 =
    // 7500.
    const struct {
        GoodsSnap piece;
        std::vector<GoodsSnap> fodder;
        CommanderEquipment::Growth after;
        const char* what;
    } kMeals[] = {
        {pistol(2, 30), {}, {2, 30, 0, 0}, "no fodder"},
        {pistol(), {pistol()}, {2, 0, 100, 1500}, "a level filled exactly is reached"},
        {pistol(), {pistol(), pistol(3), pistol()}, {4, 0, 600, 7500}, "several levels at once"},
        {pistol(9, 850), {pistol(10)}, {10, 1000, 4600, 15000}, "the top level keeps a full bar"},
        {pistol(), {{.goodsTempID = 11001, .level = 1}}, {1, 0, 0, 0}, "what has no price gives nothing"},
    };
    for (const auto& [piece, fodder, after, what] : kMeals) {
        const auto growth = CommanderEquipment::devour(piece, fodder);
        EXPECT_EQ(std::tie(growth.level, growth.exp, growth.gained, growth.price),
                  std::tie(after.level, after.exp, after.gained, after.price))
            << what;
    }
    EXPECT_TRUE(CommanderEquipment::isAlike(30003, 30005));
    EXPECT_FALSE(CommanderEquipment::isAlike(30003, 30103));
    EXPECT_FALSE(CommanderEquipment::isAlike(30003, 11001)) << "the same body part of an infantry unit";
}

TEST(CommanderEquipment, OnlyTheFavouriteActivatesAPiece) {
    // A pistol of level 5: 59 attack of its own, 45 more for commander 115, and 30 defence unlocked.
    const std::vector<BagGoodsSnap> worn{{.slotIndex = 0, .count = 1, .snap = pistol(5)}, {.slotIndex = 1}};
    const MainStats plain = CommanderEquipment::bonusOf(worn, 120);
    const MainStats favourite = CommanderEquipment::bonusOf(worn, 115);
    // The difference cancels the piece's own attack, which both commanders receive.
    EXPECT_EQ(favourite.physicAttack - plain.physicAttack, 45);
    EXPECT_EQ(plain.physicDefense, 30);
}

}  // namespace
}  // namespace salient
