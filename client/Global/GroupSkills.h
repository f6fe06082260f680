#pragma once

#include <vector>

#include "client/Global/Troops.h"
#include "common/Data/Row.h"

// The combination skills of troops, with what the player has of the troops that they need.

namespace salient {

struct NeededTroop {
    int tempID = 0;
    TemplateUse use = TemplateUse::NotOwned;
};

struct GroupSkillEntry {
    /// As many as the screens have places for.
    static constexpr std::size_t kMostTroops = 5;

    explicit GroupSkillEntry(const Row& row);

    const Row* row;  ///< Of `GroupSkillTemp`; never null.
    std::vector<NeededTroop> needed;

    /// Whether the star of its row opens it.
    bool isUnlocked() const;
    /// Whether it is unlocked and every troop that it needs stands in the saved line-up.
    bool isActive() const;
};

/// What a troop gains at a star, the skills that open first in front.
std::vector<GroupSkillEntry> groupSkillsOf(int tempID, int star);

}  // namespace salient
