#pragma once

#include <span>
#include <string>
#include <vector>

#include "common/Data/Row.h"
#include "common/Protocol/Attainment.h"

namespace salient {

/// A row of `ChengJiu` with the player's progress in it.
struct Achievement {
    /// In the order in which they are listed.
    enum class State { Claimable, Open, Claimed };

    const Row* row = nullptr;
    int progress = 0;
    int target = 0;
    State state = State::Open;

    int tempID() const { return row->integer("tempID"); }
    /// The title that it grants; empty for none.
    const std::string& title() const { return row->text("name"); }
    /// From 0 to 100.
    double percent() const;
    /// The second reward in words; empty when there is none.
    std::string secondReward() const;
};

struct AchievementCategory {
    std::string name;
    std::vector<Achievement> entries;
    int claimed = 0;
    int total = 0;

    bool hasClaimable() const;
};

/// Every category with its achievements, claimable ones first and claimed ones last. They follow an overview, which
/// holds all the claimed ones in table order.
std::vector<AchievementCategory> achievementCategories(std::span<const AttainmentSnap> records);

}  // namespace salient
