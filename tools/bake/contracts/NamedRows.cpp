// The rows that the code asks for by their ids. An id that is new in the code is added here.

#include "tools/bake/Contract.h"

namespace {

// Both ends belong to the range. Without a last it is a single id: {7} means 7 alone, while {1, 8}
// means eight ids.
struct Ids {
    int first;
    int last = first;
};

// The ids must all be found in this "Table.column"; it may hold others as well.
struct NamedRows {
    const char* column;
    std::vector<Ids> ids;
};

const NamedRows kNamedRows[] = {
    {"BattleGroundTemp.bGTempID", {{1, 8}}},
    {"ChargeRewardTemp.tempID", {{0, 1}, {7}}},
    {"ChooseZhiHuiGuan.tempID", {{101}, {105}, {115}, {120}}},
    {"dailyFuben.fuBenID", {{101, 112}}},
    {"FunctionOpen.functionID", {{1}, {10}, {29, 31}}},
    {"GuildMaterial.tempID", {{9111}}},
    {"IconTemp.tempID", {{1}}},
    {"kapaichuancheng.inherType", {{1, 2}}},
    {"MaterialTemp.tempID", {{1, 3}, {2000}, {40131, 40133}}},
    {"PlayerTemp.tempID", {{1}}},
    {"RewardTemp.rewardLevel", {{1, 6}}},
    {"SoldierTemp.tempID", {{220}, {300}, {307}}},
    {"SpecialTemp.tempID", {{8100, 8101}, {9107, 9108}, {9111}, {9115, 9119}}},
    {"TrainMallTemp.cardType", {{1, 3}}},
    {"words.tempID", {{2, 4}, {12, 17}, {39}, {100, 104}, {110, 114}}},
    {"ZhiHuiGuanTemp.leaderTempID", {{90}}},
    // The opening battle's armies, commanders and skills.
    {"MonsterTemp.tempID", {{35}, {37}, {41, 42}, {64}, {79}, {82}, {86}, {115, 116}}},
    {"SkillTemp.tempID", {{1101}, {1209}, {1212}, {1243}, {1502}, {1509}, {30252}, {30792}}},
    {"ZhiHuiGuanSkillTemp.tempID", {{20025}, {20031}, {20037}, {20043}, {20073}, {20079}, {20085}, {20091}}},
};

/// Levels and the like, which the code counts up from the first.
struct Sequence {
    const char* table;
    const char* column;
    int first = 1;
};

// The tables that count from 0 say so; the others take the default of 1.
const Sequence kSequences[] = {
    {"BuyNumberCost", "number"},    {"GuildUpgradeTemp", "level"},  {"keepLoginTemp", "tempID"},
    {"OnlineTemp", "tempID"},       {"PlayerUpgradeTemp", "level"}, {"SoldierStar", "starLevel"},
    {"StarUpgradeTemp", "star", 0}, {"VipTemp", "vip", 0},          {"WuXianTiaoZhanTemp", "tempID"}};

}  // namespace

CONTRACT(NamedRows) {
    for (const auto& [column, ranges] : kNamedRows) {
        std::vector<bake::Values::Value> ids;
        for (const auto& [first, last] : ranges) {
            // Each range is spread into single ids, so that a missing one can be named by itself:
            // {29, 31} becomes "29", "30" and "31".
            for (int id = first; id <= last; ++id) ids.push_back({std::to_string(id), "what the code asks for", ""});
        }
        // The ids are the values under test here, and the column is the set that must hold them.
        bake::Values(content, std::move(ids)).areIn(column);
    }
    for (const char* table :
         {"DuoBaoTemp", "FirstRecharge", "OtherConfigure", "PaiWeiSaiTemp", "PlayerTemp", "WarGameTemp"}) {
        // A SELECT without FROM gives one row, the table's name, if the condition holds, and none
        // otherwise. An empty table is caught too, as its count is 0.
        content.never(fmt::format("SELECT '{0}' WHERE (SELECT count(*) FROM {0}) <> 1", table),
                      "does not have one row");
    }
    for (const auto& [table, column, first] : kSequences) {
        // For a first of 0 and rows 0, 1, 2 the highest must be 0 - 1 + 3 = 2; rows 0, 1, 3 fail,
        // since 3 is not 2. IS NOT matters for an empty table: its minimum is NULL, which <> would
        // turn into NULL instead of a fault.
        content.never(fmt::format("SELECT '{0}.{1}' WHERE "
                                  "(SELECT min({1}) IS NOT {2} OR max({1}) <> {2} - 1 + count(*) FROM {0})",
                                  table, column, first),
                      fmt::format("does not count from {} without a gap", first));
    }
}
