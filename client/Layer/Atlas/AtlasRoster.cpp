/*
 * Works out what the encyclopedia lists from the template tables and the player's cards and
 * fragments. The results are snapshots that point into the table rows: a change in the player's
 * cards shows only after another call, and the tables must outlive the entries.
 */
#include "client/Layer/Atlas/AtlasRoster.h"

#include <algorithm>

#include "client/Global/PlayerInfo.h"
#include "client/Global/Troops.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

constexpr std::size_t kTroopsPerRow = 6;
/// The ids of the rows that stand for a whole combination.
constexpr int kFirstSkill = 3000;
constexpr int kLastSkill = 4000;

AtlasEntry atlasEntry(const Row& troop) {
    const int tempID = troop.integer("tempID");
    AtlasEntry entry{&troop, troop.integer("starLevel"), PlayerInfo::getSoldierSplitCount(tempID)};
    if (const SoldierSnap* card = Tool::cardOfTroop(tempID)) {
        entry.isRecruited = true;
        entry.star = card->star;
    }
    return entry;
}

/// A star weighs as much as ten thousand points of fight value.
double weightOf(const AtlasEntry& entry) {
    // Five stars with 3000 points weigh 500 + 30 = 530, ahead of four stars with 12000 points at
    // 400 + 120 = 520.
    return entry.star * 100 + entry.troop->number("zhanli") * 0.01;
}

}  // namespace

std::vector<AtlasRow> atlasRows(std::optional<int> camp) {
    std::vector<AtlasRow> rows;
    for (Occupation occupation : {Occupation::Tank, Occupation::Artillery, Occupation::Infantry}) {
        std::vector<AtlasEntry> entries;
        for (const Row* troop : DataManager::getTempData("SoldierTemp")) {
            if (Occupation{troop->integer("occupation")} != occupation) continue;
            if (!camp || troop->integer("camp") == *camp) entries.push_back(atlasEntry(*troop));
        }
        // Heaviest first; troops of equal weight keep the order of the table.
        std::ranges::stable_sort(entries, std::greater{}, weightOf);

        // The heading is added even if the camp has no troop of this arm.
        rows.push_back({occupation, {}});
        for (std::size_t i = 0; i < entries.size(); ++i) {
            // Also true for the first troop, which keeps the heading's own row empty. Eight troops
            // make a row of six and a row of two.
            if (i % kTroopsPerRow == 0) rows.push_back({occupation, {}});
            rows.back().entries.push_back(entries[i]);
        }
    }
    return rows;
}

Rows atlasSkills(std::optional<int> grade) {
    Rows skills;
    for (const Row* row : DataManager::getTempData("GroupSkillTemp")) {
        const int tempID = row->integer("tempID");
        // Both ends of the id range count as inside.
        if (row->integer("starSoldier") != 1 || tempID < kFirstSkill || tempID > kLastSkill) continue;
        if (!grade || row->integer("skillStarLevel") == *grade) skills.push_back(row);
    }
    return skills;
}

}  // namespace salient
