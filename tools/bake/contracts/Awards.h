#pragma once

#include "tools/bake/Contract.h"

namespace bake {

/// Each value is the id of an item.
inline void expectItems(const Values& ids) {
    ids.areIn({"EquipTemp.tempID", "MaterialTemp.tempID", "SpecialTemp.tempID"});
}

/// Each value is the id of an item that players can do something with, so that it may be given or sold to them.
inline void expectUseful(const Values& ids) {
    ids.areIn("UsefulGoods.tempID");
}

/// Each value is an award string whose troops and commanders exist and whose items are of use.
inline void expectAwards(const Values& awardStrings) {
    const Values awards =
        awardStrings.split('|').shapedLike(R"((1|2|3|6|11|12|13),\d+,\d+)", "is no award: type,id,count");
    expectUseful(awards.startingWith("1,").field(',', 1));
    for (const char* type : {"2,", "3,", "6,"}) expectItems(awards.startingWith(type).field(',', 1));
    for (const char* type : {"11,", "13,"}) awards.startingWith(type).field(',', 1).areIn("SoldierTemp.tempID");
    awards.startingWith("12,").field(',', 1).areIn("ZhiHuiGuanTemp.leaderTempID");
}

}  // namespace bake
