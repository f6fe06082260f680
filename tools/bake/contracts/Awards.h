#pragma once

#include "tools/bake/Contract.h"

namespace bake {

/// Each value is the id of an item.
inline void expectItems(const Values& ids) {
    ids.areIn({"EquipTemp.tempID", "MaterialTemp.tempID", "SpecialTemp.tempID"});
}

/// Each value is an award string whose items and troops exist.
inline void expectAwards(const Values& awardStrings) {
    const Values awards = awardStrings.split('|');
    for (const char* type : {"1,", "2,", "3,", "6,"}) expectItems(awards.startingWith(type).field(',', 1));
    for (const char* type : {"11,", "13,"}) awards.startingWith(type).field(',', 1).areIn("SoldierTemp.tempID");
}

}  // namespace bake
