#pragma once

#include <vector>

#include "common/Data/Occupation.h"
#include "common/Data/Row.h"

// What the encyclopedia lists.

namespace salient {

struct AtlasEntry {
    const Row* troop;  ///< Of `SoldierTemp`; never null.
    int star = 0;      ///< The player's card's, or else the template's.
    int fragments = 0;
    bool isRecruited = false;  ///< The player has a card of it.

    int tempID() const { return troop->integer("tempID"); }
    int fragmentsNeeded() const { return troop->integer("splitCount"); }
    bool canRecruit() const { return !isRecruited && fragments >= fragmentsNeeded(); }
};

/// A line of the troop list: the heading of an arm, or up to six of its troops.
struct AtlasRow {
    Occupation occupation;
    std::vector<AtlasEntry> entries;  ///< None in a heading.
};

/// The troops of a camp or, without one, of all: tanks, artillery and infantry, each with the strongest in front.
std::vector<AtlasRow> atlasRows(std::optional<int> camp = {});

/// The combination skills, one row of `GroupSkillTemp` for each, of one grade from 1 to 6 or of all.
Rows atlasSkills(std::optional<int> grade = {});

}  // namespace salient
