#pragma once

#include <string_view>
#include <vector>

#include "common/Data/Row.h"

namespace salient {

/// A stat column of `EquipLevelTemp` and its name.
struct EquipStat {
    std::string_view column;
    std::string_view name;
};

/// What the two stat lines of the equipment panels show of a piece: the first stat that its level row gives and, if it
/// gives more, the last.
std::vector<EquipStat> shownStats(const Row& levelRow);

}  // namespace salient
