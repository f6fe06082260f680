/*
 * Checks the stat calculations against the game's data tables: bonuses from equipment and group
 * skills, fight values, commander rows and item promotion. Equipment bonuses start as a dyProperty
 * text, which the parsers turn into a PropertyAddition. Many expected numbers come straight from
 * the tables, so a change of data can fail a test as well as a change of code.
 */
#include <gtest/gtest.h>

#include "common/Data/DataManager.h"
#include "common/Stats/CardStats.h"
#include "common/Stats/CommanderRow.h"
#include "common/Stats/DyProperty.h"
#include "common/Stats/EquipmentHelper.h"
#include "common/Stats/Parsers.h"

namespace salient {
namespace {

constexpr int kRifle = 11001;    // 20 attack at level 1; its stars ignore defence
constexpr int kGrenade = 11401;  // 10 attack; likewise
constexpr int kVest = 11101;     // 25 defence; its stars reduce damage

BagGoodsSnap worn(int goodsTempID, std::string dyProperty) {
    return {.snap = GoodsSnap{.goodsTempID = goodsTempID, .level = 1, .dyProperty = std::move(dyProperty)}};
}

TEST(Stats, EquipmentAddsUpExceptForItsStarBonuses) {
    // Attack is 20 + 10 from the two weapons plus 7 + 3 from the rifle's refined entries, 40 in
    // all; the entry 1,50,2 gives the 50 hpMax. The last item is an empty slot and must add
    // nothing.
    const std::vector items{worn(kRifle, "2|9#2,7,1|2,3,1|1,50,2"), worn(kGrenade, "1"), worn(kVest, "3#"),
                            BagGoodsSnap{}};
    EXPECT_EQ(EquipPropertyParser::getParser(items),
              (PropertyAddition{
                  .hpMax = 50, .physicAttack = 40, .physicDefense = 25, .ignoringDefense = 20, .damageReduction = 45}));

    // Empty text, a lone separator, a star count of 99 and incomplete entries give an empty
    // addition instead of an error.
    for (const char* text : {"", "#", "99", "#21,5,1|77,5,1|2|,|x,y"}) {
        EXPECT_EQ(EquipPropertyParser::getDyPropertyPaser(text, "21"), PropertyAddition{}) << text;
    }
    EXPECT_EQ(EquipPropertyParser::getDyPropertyPaser("3", "21,22"), PropertyAddition{});
}

TEST(Stats, TheTextOfRefinedEquipmentSurvivesReadingAndWriting) {
    const DyProperty refined{.star = 3, .exp = 7, .refined = {{2, 20, 1}, {15, 0.03, 5}}};
    EXPECT_EQ(refined.text(), "3|7#2,20,1|15,0.03,5");
    // A second # ends the refined entries, and what follows it is ignored.
    EXPECT_EQ(DyProperty::parse(refined.text() + "#more"), refined);
    EXPECT_EQ(DyProperty::parse(""), DyProperty{});
    // Missing numbers become 0 and empty entries are skipped, so 4,5 is read as 4, 5, 0.
    EXPECT_EQ(DyProperty::parse("2#||4,5"), (DyProperty{.star = 2, .refined = {{4, 5, 0}}}));
}

TEST(Stats, AGroupSkillNeedsItsWholeSquadAndItsStar) {
    const SoldierSnap leader{.soldierID = Id{1}, .tempID = 101, .star = 2};
    const SoldierSnap tank{.soldierID = Id{2}, .tempID = 131, .star = 2};
    const SoldierSnap greenGun{.soldierID = Id{3}, .tempID = 161, .star = 1};

    // The gun's single star denies it the bonus, but it still completes the squad for the leader,
    // who loses his 0.06 once the gun is gone.
    const auto squad = SkillPropertyParser::getParser({&leader, &tank, &greenGun});
    EXPECT_EQ(squad.at(Id{1}), (PropertyAddition{.physicAttack = 0.06, .physicDefense = 0.06}));
    EXPECT_EQ(squad.at(Id{3}), PropertyAddition{});
    EXPECT_EQ(SkillPropertyParser::getParser({&leader, &tank}).at(Id{1}), PropertyAddition{});
}

TEST(Stats, GreenValuesAreRoundedDownButLoseNothingToBinaryFractions) {
    // 999 * 0.05 = 49.95 must drop to 49, while 100 * 0.29, which is slightly below 29 in binary,
    // must still give 29. Plain truncation would make it 28.
    const SoldierProperty stats = withBonus({999, 1000, 100, 7}, {0.05, 0.05 + 0.1, 0.29, 0});
    EXPECT_EQ(stats.green, (MainStats{49, 150, 29, 0}));
}

TEST(Stats, ATemplatesFightValueIsThatOfItsNewCard) {
    for (const Row* troop : DataManager::getTempData("SoldierTemp")) {
        const MainStats stats = baseStats(troop->integer("tempID"), 1, troop->integer("starLevel"));
        EXPECT_EQ(fightValueOf(stats), troop->integer("zhanli")) << troop->text("title");
    }
}

TEST(Stats, ACommandersRowsAreOverlaidAndHisPriceDependsOnThePlayersFirst) {
    const CommanderRow row = CommanderRow::find(115, 3, 120).value();
    EXPECT_EQ(row.text("name"), "卡特赖特");
    EXPECT_EQ(row.text("pingJieName"), "上尉");
    EXPECT_EQ(row.text("img"), "3") << "the rank's medal, not his portrait";
    EXPECT_EQ(row.needsCount(), 10);
    // At rank 1 the third argument decides: 101 needs 20, and 0 makes the commander unobtainable.
    EXPECT_EQ(CommanderRow::find(115, 1, 101)->needsCount(), 20);
    EXPECT_EQ(CommanderRow::find(115, 1, 0)->needsCount(), CommanderRow::kUnobtainable);
    EXPECT_EQ(CommanderRow::find(90, 1, 120)->needsCount(), CommanderRow::kUnobtainable);
    // The top rank is itself valid; one above it find returns an empty optional.
    EXPECT_TRUE(CommanderRow::find(115, CommanderRow::topRank()));
    EXPECT_FALSE(CommanderRow::find(115, CommanderRow::topRank() + 1));
}

TEST(Stats, AnItemBeyondItsLastLevelShowsItsTargetsStatsUnderItsOwnName) {
    const int beyond = EquipmentHelper::getLvMax(kRifle) + 1;
    const auto info = EquipmentHelper::getInfo(kRifle, beyond).value();
    // The stats come from item 11002 at the same level, one past the rifle's own maximum.
    EXPECT_EQ(info.stats, DataManager::getEquipLvData(kRifle + 1, beyond));
    EXPECT_EQ(info.name, "制式步枪");
    EXPECT_EQ(EquipmentHelper::getJinjieInfo(kRifle, 1)->target->text("name"), "改良步枪");
    EXPECT_FALSE(EquipmentHelper::getJinjieInfo(11005, 1));
    EXPECT_EQ(EquipmentHelper::getLvMax(0), 0);
}

}  // namespace
}  // namespace salient
