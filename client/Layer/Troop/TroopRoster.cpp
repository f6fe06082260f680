/*
 * Builds the barracks list by joining each row of the troop table with the player's card for it,
 * if he has one. The entries are split into owned and not owned, each group is sorted by its own
 * key, and both are cut into rows with an empty row between them. The result is a snapshot: a
 * later change of the player's state needs a new call.
 */
#include "client/Layer/Troop/TroopRoster.h"

#include <algorithm>

#include "client/Global/PlayerInfo.h"
#include "client/Global/Troops.h"
#include "common/Data/DataManager.h"
#include "common/Stats/Parsers.h"

namespace salient {
namespace {

constexpr std::size_t kPerRow = 2;

RosterEntry entryOf(const Row& troop) {
    const int tempID = troop.integer("tempID");
    RosterEntry entry{
        .troop = &troop, .fight = troop.integer("zhanli"), .fragments = PlayerInfo::getSoldierSplitCount(tempID)};
    MainStats equipment;
    // Without a card the entry keeps the table's fight value and stage and level 1, and its null
    // `soldierID` marks it as not owned.
    if (const SoldierSnap* card = Tool::cardOfTroop(tempID)) {
        entry.fight = card->fightValue;
        entry.level = card->level;
        entry.jieDuan = card->jieDuan;
        entry.soldierID = card->soldierID;
        equipment = EquipPropertyParser::getParser(card->soldierEquipslotList).mainStats();
    }
    entry.name = DataManager::getSoldierJieDuanFusion(tempID, entry.jieDuan)->text("jieDuanName");
    const Row& level = *DataManager::getLevel(tempID, entry.level);
    // The table's value for the level plus what the worn pieces add: 1000 hpMax with 200 from
    // equipment gives 1200.
    entry.stats = {.hpMax = level.number("hpMax") + equipment.hpMax,
                   .physicAttack = level.number("physicAttack") + equipment.physicAttack,
                   .physicDefense = level.number("physicDefense") + equipment.physicDefense,
                   .attackSpeed = DataManager::getLevel(tempID, 1)->number("attackSpeed")};
    return entry;
}

void appendRows(std::vector<RosterRow>& rows, const std::vector<RosterEntry>& entries) {
    for (std::size_t i = 0; i < entries.size(); ++i) {
        // A new row starts at each even index, so five entries make rows of 2, 2 and 1, and no
        // entries make none.
        if (i % kPerRow == 0) rows.emplace_back();
        rows.back().push_back(entries[i]);
    }
}

}  // namespace

std::vector<RosterRow> troopRoster(std::optional<Occupation> occupation) {
    std::vector<RosterEntry> owned;
    std::vector<RosterEntry> others;
    for (const Row* troop : DataManager::getTempData("SoldierTemp")) {
        if (occupation && Occupation{troop->integer("occupation")} != *occupation) continue;
        RosterEntry entry = entryOf(*troop);
        (entry.isOwned() ? owned : others).push_back(std::move(entry));
    }
    std::ranges::stable_sort(owned, std::greater{},
                             [](const RosterEntry& entry) { return std::pair(entry.level, entry.quality()); });
    // The negated quality turns the order round within equal fragments: the lower star level comes
    // first there. Full ties keep the table's order.
    std::ranges::stable_sort(others, std::greater{},
                             [](const RosterEntry& entry) { return std::pair(entry.fragments, -entry.quality()); });

    std::vector<RosterRow> rows;
    appendRows(rows, owned);
    // Stands even when one of the groups is empty, so the result has at least this one row.
    rows.emplace_back();
    appendRows(rows, others);
    return rows;
}

}  // namespace salient
