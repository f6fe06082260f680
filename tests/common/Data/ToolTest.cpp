/*
 * Checks the text and number helpers and the parsing of award strings, mostly by tables of input
 * and expected result. The cases sit at the edges: empty pieces, text that is no number, values
 * just below a unit and entries with too few fields.
 */
#include "common/Data/Tool.h"

#include <gtest/gtest.h>

#include "common/Data/Award.h"

namespace salient {
namespace {

using Pieces = std::vector<std::string>;
using enum Constant::TYPETAB;

TEST(Tool, TheTwoSplittersDifferInTheEmptyPiecesTheyKeep) {
    // The second splitter drops an empty piece in front of a separator but keeps the last piece
    // even when it is empty. So "a," still gives two pieces, and "," gives one.
    const struct {
        const char* text;
        Pieces all, withoutEmpty;
    } cases[] = {
        {"", {""}, {""}},
        {",", {"", ""}, {""}},
        {",a", {"", "a"}, {"a"}},
        {"a,", {"a", ""}, {"a", ""}},
        {"a,,b", {"a", "", "b"}, {"a", "b"}},
    };
    for (const auto& [text, all, withoutEmpty] : cases) {
        EXPECT_EQ(Tool::stringSplit(text, ','), all) << text;
        EXPECT_EQ(Tool::stringSplitNew(text, ","), withoutEmpty) << text;
    }
    // The separator counts as a whole, so the single "&" stays in its piece.
    EXPECT_EQ(Tool::stringSplitNew("&&a&&&&b&c", "&&"), (Pieces{"a", "b&c"}));
}

TEST(Tool, AnythingButANumberCountsAsZero) {
    // The whole text has to be a finite number: "12abc" is not read as 12, and the overflowing
    // "1e999" is 0 as well.
    for (const char* text : {"", " ", "abc", "12abc", "1,2", "nan", "inf", "1e999"})
        EXPECT_EQ(Tool::ston(text), 0) << text;
    EXPECT_EQ(Tool::ston(" -2.5 "), -2.5);
    EXPECT_EQ(Tool::toInt("+7.9"), 7);
    EXPECT_EQ(Tool::toInt("99999999999999"), INT32_MAX);
}

TEST(Tool, NumbersAreRoundedAndAbbreviated) {
    // The results are those of adding a half and cutting off the fraction: -2.7 becomes -2.2 and
    // then -2, not -3.
    for (const auto& [number, whole] : {std::pair{2.5, 3}, {2.49, 2}, {-2.7, -2}})
        EXPECT_EQ(Tool::mathFTFH(number), whole);
    // One w is 10000, and further decimals are cut, not rounded: 99999 is 9.9w.
    for (const auto& [number, text] : {std::pair{9999, "9999"}, {10000, "1.0w"}, {99999, "9.9w"}, {123456, "12.3w"}}) {
        EXPECT_EQ(Tool::numberFormat(number), text);
    }
    for (const auto& [value, text] :
         {std::pair{2.5, "2.5"}, {40.0, "40"}, {0.1 + 0.2, "0.3"}, {999'999.9, "1000000"}, {1'712'500.0, "1712500"}}) {
        EXPECT_EQ(Tool::attributeText(value), text);
    }
}

TEST(Tool, ClockTextsDropOnlyLeadingZeroFields) {
    // 5000 seconds are 1 hour, 23 minutes and 20 seconds. Minutes and seconds stay even when both
    // are 0.
    for (const auto& [seconds, text] :
         {std::pair{0, "0:0"}, {3599, "59:59"}, {3600, "1:0:0"}, {5000, "1:23:20"}, {86400, "1:0:0:0"}}) {
        EXPECT_EQ(Tool::timeToData1(seconds), text);
    }
    EXPECT_EQ(Tool::timeToData(61), "0:0:1:1");
}

TEST(Tool, TheChanceRollHasAHundredAndOneValues) {
    std::set<int> seen;
    // With even odds, 5000 rolls leave practically no chance of missing one of the 101 values.
    for (int roll = 0; roll < 5000; ++roll) seen.insert(Tool::getRnd100());
    EXPECT_EQ(seen.size(), 101u);
    EXPECT_EQ(*seen.begin(), 0);
}

TEST(Award, StringsSkipEmptyEntriesAndTolerateShortOnes) {
    const std::vector<Award> awards{{GOODS, 9117, 2}, {MONEY, 0, 500}, {SOLDIER, 7, 0}};
    EXPECT_EQ(Tool::splitActivityAward("|1,9117,2,extra||2,0,500|11,7|"), awards);
    EXPECT_TRUE(Tool::splitActivityAward("").empty());
    // The count is the fourth field here; the third, 80, is passed over.
    EXPECT_EQ(Tool::splitGoods("13,5,80,3"), (Award{SUIPIAN, 5, 3}));
    EXPECT_EQ(Tool::splitEquipMaterials("4,2|5,1"), (std::vector<Material>{{4, 2}, {5, 1}}));
    // Empty text gives one default material, whereas an empty award string gives an empty list.
    EXPECT_EQ(Tool::splitEquipMaterials(""), std::vector<Material>(1));
}

}  // namespace
}  // namespace salient
