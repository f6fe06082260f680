#pragma once

#include <vector>

#include "client/Global/Commanders.h"
#include "common/Protocol/PlayerRecords.h"

namespace salient {

/// The commanders' own fragments, in which the older screen prices them. It starts from what the server has listed and
/// keeps its own count from there.
class CommanderFragments {
public:
    /// The older screens know five ranks.
    static constexpr int kTopRank = 5;

    explicit CommanderFragments(std::vector<SplitSnap> held) : held_(std::move(held)) {}

    int countOf(int leaderTempID) const;
    /// Never leaves less than nothing.
    void spend(int leaderTempID, int count);

    /// What unlocks him or, once he is owned, takes him to the next rank.
    static int priceOf(const CommanderEntry& commander);
    bool isCanUnlock(const CommanderEntry& commander) const;
    bool isCanUpgrade(const CommanderEntry& commander) const;

private:
    std::vector<SplitSnap> held_;
};

}  // namespace salient
