/*
 * Checks the rules that work on the map: path search around obstacles, the order in which attack
 * offsets are tried, drop chances, and which objects block their cell from the start. Grids, range
 * texts and chance texts are built by hand, while the drop groups at the end of the chance test
 * come from the template tables.
 */
#include <gtest/gtest.h>

#include "common/Rules/AStar.h"
#include "common/Rules/AttackRange.h"
#include "common/Rules/ChanceTable.h"
#include "common/Rules/MapObject.h"
#include "tests/common/Rules/Fixtures.h"

namespace salient {
namespace {

BlockedGrid gridWith(const std::vector<Tile>& obstacles) {
    BlockedGrid grid(8, 6);
    for (const Tile tile : obstacles) grid.set(tile, 7);
    return grid;
}

// Tiles go in counted from 1 and the path comes out counted from 0 without the start, so {1, 1} to
// {4, 3} begins with {1, 0} and ends with {3, 2}. An empty path means that there is no way.
TEST(AStar, FindsTheWaysThatTheTieOrderAndTheHeadingAllow) {
    using enum Heading;
    const struct {
        const char* what;
        std::vector<Tile> obstacles;
        Tile from, to;
        Heading heading;
        Path expected;
    } cases[]{
        {"along the row, then the column", {}, {1, 1}, {4, 3}, Right, {{1, 0}, {2, 0}, {3, 0}, {3, 1}, {3, 2}}},
        {"leftward, straight", {}, {6, 3}, {3, 3}, Left, {{4, 2}, {3, 2}, {2, 2}}},
        {"leftward, down first", {}, {6, 3}, {3, 5}, Left, {{5, 3}, {5, 4}, {4, 4}, {3, 4}, {2, 4}}},
        {"below an obstacle", {{2, 3}}, {1, 3}, {3, 3}, Right, {{0, 3}, {1, 3}, {2, 3}, {2, 2}}},
        {"never back", {}, {4, 1}, {3, 1}, Right, {}},
        {"nor an enemy", {}, {3, 1}, {4, 1}, Left, {}},
        {"a detour that ends leftward", {{3, 3}}, {3, 2}, {3, 4}, Right, {}},
        {"an enemy's first step is free", {{3, 3}}, {3, 2}, {3, 4}, Left, {{3, 1}, {3, 2}, {3, 3}, {2, 3}}},
        {"a blocked target", {{2, 1}}, {1, 1}, {2, 1}, Right, {}},
        {"its own tile, even occupied", {{2, 2}}, {2, 2}, {2, 2}, Right, {{1, 1}}},
        {"out of an occupied tile", {{2, 2}}, {2, 2}, {1, 2}, Left, {{0, 1}}},
        {"walled in", {{2, 1}, {1, 2}}, {1, 1}, {5, 5}, Right, {}},
        {"a target off the map", {}, {1, 1}, {9, 1}, Right, {}},
        {"a start off the map", {}, {0, 1}, {2, 1}, Right, {}},
    };
    for (const auto& test : cases) {
        AStar finder;
        finder.setBalk(gridWith(test.obstacles));
        EXPECT_EQ(finder.findPath(test.from, test.to, test.heading), test.expected) << test.what;
    }
}

TEST(AStar, AGivenGridReplacesTheKeptOneForOneSearch) {
    AStar finder;
    finder.setBalk(gridWith({{2, 1}}));
    const BlockedGrid open = gridWith({});
    EXPECT_EQ(finder.findPath({1, 1}, {2, 1}, Heading::Right, &open), (Path{{1, 0}}));
    // The kept grid is back in force, and there the target is blocked.
    EXPECT_EQ(finder.findPath({1, 1}, {2, 1}), Path{});
}

TEST(AttackRange, IsOrderedFarToNearWithThePreferredOffsetSwappedToTheFront) {
    // In the first case sorting gives {3, 1}, {3, -1}, {2, 0}, {1, 0}; the preferred {2, 0} then
    // changes places with the front, which puts {3, 1} third. An empty range falls back to four
    // offsets for a troop and two for a monster. Unreadable parts are dropped, and a preference
    // outside the range changes nothing.
    const struct {
        const char *range, *ratio;
        bool isMonster;
        std::vector<RangeOffset> expected;
    } cases[]{
        {"1,0|3,1|3,-1|2,0", "2,0#100|1,0#50", false, {{2, 0}, {3, -1}, {3, 1}, {1, 0}}},
        {"", "2,0#100", false, {{2, 0}, {3, 0}, {4, 0}, {1, 0}}},
        {"", "", true, {{2, 0}, {1, 0}}},
        {"1,0|7|x,y|2,0", "9,9#1", true, {{2, 0}, {1, 0}}},
    };
    for (const auto& test : cases) {
        EXPECT_EQ(AttackRange::parse(test.range, test.ratio, test.isMonster).atkRect, test.expected) << test.range;
    }
    EXPECT_EQ(lookRect().size(), 25U);
}

TEST(ChanceTable, AddsTheChancesUpFromTheSmallest) {
    ChanceTable drops;
    // The smaller chance comes first: 5002 takes rolls 0 to 9, 5 takes 10 to 39, and from 40 on
    // nothing drops. 77 has no chance beside it and is never drawn.
    drops.add("5|5002|77", "30|10");
    for (const auto& [roll, id] : std::map<int, int>{{0, 5002}, {9, 5002}, {10, 5}, {39, 5}, {40, 0}, {100, 0}}) {
        EXPECT_EQ(drops.roll(fixture::rolls({roll})).value_or(0), id) << roll;
    }
    EXPECT_EQ(ChanceTable::ofPickups(12).roll(fixture::rolls({0})), 5004) << "a group may have several rows";
    // A group without rows makes an empty table, which rolls to nothing.
    EXPECT_EQ(ChanceTable::ofEnemies(-1).roll(), std::nullopt);
}

TEST(MapObject, OnlyEnemiesAndObstaclesOccupyTheirCellsAtLoad) {
    for (const char* name : {"1003", "1004", "999", "3001"})
        EXPECT_TRUE(MapObject::parse(name, {}, {}).occupiesAtLoad()) << name;
    for (const char* name : {"1000", "1002", "2001", "1005", "3000", "csd", ""}) {
        EXPECT_FALSE(MapObject::parse(name, {}, {}).occupiesAtLoad()) << name;
    }
}

}  // namespace
}  // namespace salient
