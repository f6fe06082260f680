/*
 * Reads from the content tables what a tactical map can yield, and checks a list of pickups
 * against it. Each object on the map becomes one source, a set of awards of which a run gets one
 * at most. `canGive` then has to find a different source for every single piece, while the coins
 * are only added up to an upper bound.
 */
#include "server/Game/MapLoot.h"

#include <algorithm>
#include <functional>
#include <optional>

#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Rules/ChanceTable.h"
#include "common/Rules/MapObject.h"
#include "common/Rules/PickupKind.h"

namespace salient::server {
namespace {

void addDropsOf(int monsterID, std::vector<int>& itemIDs) {
    const Row* monster = DataManager::getMonster(monsterID);
    // A monster that the content does not know drops nothing.
    if (!monster) return;
    for (const int id : Tool::splitIntegers(monster->text("Thearticlefalls"), '|')) itemIDs.push_back(id);
}

}  // namespace

MapLoot::MapLoot(std::string_view mapID) {
    for (const Row* row : DataManager::getDataInsertTable("TacticalMapObject", "mapID", mapID)) {
        addObject(MapObject::parse(row->text("name"), {}, {{"itemID", row->text("itemID")}}));
    }
}

void MapLoot::addObject(const MapObject& object) {
    const int id = object.itemID.value_or(0);
    std::vector<int> itemIDs;
    switch (object.kind) {
        case MapObject::Kind::Pickup: itemIDs = {id}; break;
        case MapObject::Kind::RandomPickup: itemIDs = ChanceTable::ofPickups(id).ids(); break;
        case MapObject::Kind::Enemy: addDropsOf(Tool::toInt(object.name), itemIDs); break;
        case MapObject::Kind::RandomEnemy:
            // The drops of all the enemies that may appear go into one source, since only one of
            // them will stand there.
            for (const int monsterID : ChanceTable::ofEnemies(id).ids()) addDropsOf(monsterID, itemIDs);
            break;
        default: return;
    }
    addSource(itemIDs);
}

void MapLoot::addSource(const std::vector<int>& itemIDs) {
    std::set<Kind> awards;
    int coins = 0;
    for (const int itemID : itemIDs) {
        const Row* item = DataManager::getDataItem("MapFunction01", "itemID", itemID);
        if (!item) continue;
        if (pickupKindOf(itemID) == PickupKind::Gold) {
            // Only the richest gold of a source counts, as it gives one thing at most: amounts of
            // 50 and 80 add 80.
            coins = std::max({coins, item->integer("small"), item->integer("max")});
        }
        const Award award = Tool::splitGoods1(item->text("relationID"));
        if (award.id != 0) awards.emplace(award.type, award.id);
    }
    mostCoins_ += coins;
    if (!awards.empty()) sources_.push_back(std::move(awards));
}

bool MapLoot::canGive(const std::vector<Award>& pickups) const {
    // Gives every single pickup a source of its own, moving earlier ones to other sources where that makes room.
    std::vector<std::optional<Kind>> given(sources_.size());
    // If a source of this kind is taken, its holder is asked to move. With sources {A, B} and {A},
    // A first takes the former; when B comes, A moves to the latter and both fit.
    const std::function<bool(Kind, std::vector<bool>&)> place = [&](Kind kind, std::vector<bool>& seen) {
        for (std::size_t source = 0; source < sources_.size(); ++source) {
            if (seen[source] || !sources_[source].contains(kind)) continue;
            // Marked before the recursion, or two kinds could push each other back and forth
            // forever. Each piece starts with fresh marks.
            seen[source] = true;
            if (given[source] && !place(*given[source], seen)) continue;
            given[source] = kind;
            return true;
        }
        return false;
    };
    return std::ranges::all_of(pickups, [&](const Award& pickup) {
        for (int left = pickup.num; left > 0; --left) {
            std::vector<bool> seen(sources_.size());
            if (!place({pickup.type, pickup.id}, seen)) return false;
        }
        // An entry with a count of zero or less fails the whole list; an empty list passes.
        return pickup.num > 0;
    });
}

}  // namespace salient::server
