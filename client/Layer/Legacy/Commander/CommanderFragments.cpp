/*
 * Prices commanders in fragments and tells whether the held ones suffice, from a private list that
 * only spend changes.
 */
#include "client/Layer/Legacy/Commander/CommanderFragments.h"

#include <algorithm>

namespace salient {

int CommanderFragments::countOf(int leaderTempID) const {
    const auto held = std::ranges::find(held_, leaderTempID, &SplitSnap::tempID);
    // A commander without an entry holds none.
    return held == held_.end() ? 0 : held->splitCount;
}

void CommanderFragments::spend(int leaderTempID, int count) {
    const auto held = std::ranges::find(held_, leaderTempID, &SplitSnap::tempID);
    // Holding 30 and spending 50 leaves 0; without an entry nothing happens.
    if (held != held_.end()) held->splitCount = std::max(0, held->splitCount - count);
}

int CommanderFragments::priceOf(const CommanderEntry& commander) {
    // The column changes with the unlocking, so the same commander has another price right after
    // it.
    return commander.row.integer(commander.isUnLock ? "needCount" : "medal");
}

bool CommanderFragments::isCanUnlock(const CommanderEntry& commander) const {
    return !commander.isUnLock && countOf(commander.leaderTempID) >= priceOf(commander);
}

bool CommanderFragments::isCanUpgrade(const CommanderEntry& commander) const {
    // Enough fragments are not sufficient: he must also have reached the maxLevel of his present
    // row.
    return commander.isUnLock && commander.jieDuan != kTopRank &&
           countOf(commander.leaderTempID) >= priceOf(commander) &&
           commander.level >= commander.row.integer("maxLevel");
}

}  // namespace salient
