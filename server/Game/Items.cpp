/*
 * Moves items between the bag, the fragments and the equipment slots of cards and commanders. A
 * place keeps its slot, count and owner beside an item that carries the same facts, so whatever
 * moves or splits an item goes through `place` and `takeFrom`, which change both sides together.
 * Equipment takes a slot for each piece, other things pile up by template. Requests name a place
 * and a template, and the template is checked before anything is taken.
 */
#include "server/Game/Items.h"

#include <algorithm>

#include "base/Error.h"
#include "common/Data/Codes.h"
#include "common/Data/DataManager.h"
#include "common/Data/Occupation.h"
#include "server/Frame/Refusal.h"

namespace salient::server {
namespace {

using Places = std::vector<BagGoodsSnap>;

/// The items up to this one only draw the currencies.
constexpr int kLastCurrencyItem = 3;

const Row& templateOf(int tempID) {
    const Row* row = DataManager::getGoodsData(tempID);
    base::require(row, "there is no item {}", tempID);
    return *row;
}

bool isFragment(int tempID) {
    const Row* material = DataManager::getDataItem("MaterialTemp", "tempID", tempID);
    // A template without a row in `MaterialTemp`, or with 0 there, counts as an ordinary item and
    // belongs in the bag.
    return material && material->integer("composeEquip") != 0;
}

/// What the content has lost is none.
bool isTroopEquipment(const GoodsSnap& item) {
    // The last test also lets `tidyBag` ask `templateOf` for the quality of each chosen piece
    // without failing.
    return Constant::GoodsType{item.goodsType} == Constant::GoodsType::EQUIPMENT &&
           Occupation{item.occupationLimit} != Occupation::Commander && DataManager::getGoodsData(item.goodsTempID);
}

/// A place that holds `item`, whose own copy of its whereabouts is brought into line.
BagGoodsSnap place(GoodsSnap item, Location location, int slot, Id soldierID = {}, Id leaderID = {}) {
    item.locationType = location;
    item.slotNum = slot;
    item.soldierID = soldierID;
    item.leaderID = leaderID;
    return {slot, location, item.goodsCount, std::move(item), leaderID, soldierID};
}

int firstFreeSlot(const Places& places) {
    // Takes the lowest gap, so slots that were emptied are used again: with 0, 1 and 3 held it
    // gives 2.
    int slot = 0;
    while (findBy(places, &BagGoodsSnap::slotIndex, slot)) ++slot;
    return slot;
}

GoodsSnap takeFrom(Places& places, int slot, int count) {
    const auto held = std::ranges::find(places, slot, &BagGoodsSnap::slotIndex);
    // A count of zero or less is refused too; a negative one would otherwise add to the stack.
    refuseUnless(held != places.end() && count > 0 && count <= held->count, "物品数量不足");
    // Copied before the entry can be erased. The copy still names its old place until `place`
    // gives it a new one.
    GoodsSnap taken = *held->snap;
    taken.goodsCount = count;
    // Lowers both counts at once: 2 taken from 5 leave 3 in the place and 3 in its item.
    held->snap->goodsCount = held->count -= count;
    if (held->count == 0) places.erase(held);
    return taken;
}

Places& placesOf(Account& account, const ItemPlace& place) {
    switch (place.location) {
        case Location::Soldier: return found(account.findSoldier(place.soldierID)).soldierEquipslotList;
        case Location::Leader:
            return found(findBy(account.leaders, &LeaderSnap::leaderID, place.leaderID)).leaderEquipslotList;
        case Location::Bag: return account.bag;
        // Fragments have no case here, so a request that names them as the place is refused.
        default: refuse();
    }
}

void replaceWorn(Account& account, Places& worn, BagGoodsSnap next) {
    // The old piece has to leave before the new one is added, or two entries would share the slot
    // and only the first would be found.
    if (findBy(worn, &BagGoodsSnap::slotIndex, next.slotIndex)) storeItem(account, takeFrom(worn, next.slotIndex, 1));
    worn.push_back(std::move(next));
}

}  // namespace

GoodsSnap makeItem(int tempID, int count) {
    const Row& row = templateOf(tempID);
    return {.goodsTempID = tempID,
            .goodsCount = count,
            .level = 1,
            .goodsType = row.integer("goodsType"),
            .occupationLimit = row.integer("occupationLimit")};
}

void storeItem(Account& account, GoodsSnap item) {
    base::require(item.goodsTempID > kLastCurrencyItem, "item {} stands for a currency", item.goodsTempID);
    if (item.goodsType == static_cast<int>(Constant::GoodsType::EQUIPMENT)) {
        // The item keeps a count of 1 while the loop runs through the former count: 3 pieces
        // become three entries. The free slot is looked up anew each time, because the piece
        // before has just filled one.
        for (int left = std::exchange(item.goodsCount, 1); left > 0; --left) {
            account.bag.push_back(place(item, Location::Bag, firstFreeSlot(account.bag)));
        }
        return;
    }
    const int tempID = item.goodsTempID;
    Places& places = isFragment(tempID) ? account.fragments : account.bag;
    // Only the template decides about the stack; the level of what is added plays no part.
    const auto stack =
        std::ranges::find(places, tempID, [](const BagGoodsSnap& held) { return held.snap->goodsTempID; });
    if (stack != places.end()) {
        stack->snap->goodsCount = stack->count += item.goodsCount;
    } else if (isFragment(tempID)) {
        // Clients tell fragments apart by template, so a slot must never pass from one template to another.
        places.push_back(place(std::move(item), Location::Fragment, tempID));
    } else {
        places.push_back(place(std::move(item), Location::Bag, firstFreeSlot(places)));
    }
}

GoodsSnap takeFromSlot(Account& account, int slot, int count) {
    return takeFrom(account.bag, slot, count);
}

GoodsSnap& itemAt(Account& account, const ItemPlace& place, int tempID) {
    GoodsSnap& item = *found(findBy(placesOf(account, place), &BagGoodsSnap::slotIndex, place.slot)).snap;
    refuseUnless(item.goodsTempID == tempID);
    return item;
}

GoodsSnap takeItemAt(Account& account, const ItemPlace& place, int tempID, int count) {
    // `takeFrom` looks at the slot alone, so this check keeps a request from taking a different
    // item that lies there now.
    itemAt(account, place, tempID);
    return takeFrom(placesOf(account, place), place.slot, count);
}

void tidyBag(Account& account) {
    // The pointers hold because nothing is added to or removed from the bag below; only the
    // contents of these places are exchanged.
    std::vector<BagGoodsSnap*> held;
    for (BagGoodsSnap& each : account.bag) {
        if (isTroopEquipment(*each.snap)) held.push_back(&each);
    }
    // The bag's own order is that in which entries were added, not that of the slots.
    std::ranges::sort(held, {}, &BagGoodsSnap::slotIndex);

    // All pieces are copied out first, since the last loop overwrites the places they come from.
    std::vector<GoodsSnap> pieces;
    for (const BagGoodsSnap* each : held) pieces.push_back(*each->snap);
    // Quality goes before level: quality 4 at level 1 comes ahead of quality 3 at level 9. Equals
    // keep their order, so tidying twice changes nothing more.
    std::ranges::stable_sort(pieces, std::greater{}, [](const GoodsSnap& piece) {
        return std::pair(templateOf(piece.goodsTempID).integer("goodsQuality"), piece.level);
    });
    for (std::size_t i = 0; i < held.size(); ++i) {
        *held[i] = place(std::move(pieces[i]), Location::Bag, held[i]->slotIndex);
    }
}

int countItems(const Account& account, int tempID) {
    int count = 0;
    for (const BagGoodsSnap& held : isFragment(tempID) ? account.fragments : account.bag) {
        if (held.snap->goodsTempID == tempID) count += held.count;
    }
    return count;
}

void takeItems(Account& account, int tempID, int count) {
    // The whole amount is checked before the first piece goes, so a refusal leaves the account as
    // it was.
    refuseUnless(countItems(account, tempID) >= count, templateOf(tempID).text("name") + "不足");
    Places& places = isFragment(tempID) ? account.fragments : account.bag;
    while (count > 0) {
        // False sorts before true, so places of this template come ahead of all others, then the
        // lower level wins. The check above ensures that one of them is left on each round. The
        // search starts afresh because `takeFrom` may have erased an entry.
        const BagGoodsSnap& cheapest = *std::ranges::min_element(places, {}, [&](const BagGoodsSnap& held) {
            return std::pair(held.snap->goodsTempID != tempID, held.snap->level);
        });
        // With 5 wanted and 3 in the cheapest place, this takes 3 and the next round seeks the
        // other 2.
        count -= takeFrom(places, cheapest.slotIndex, std::min(count, cheapest.count)).goodsCount;
    }
}

void wear(Account& account, SoldierSnap& card, int bodyPart, GoodsSnap item) {
    replaceWorn(account, card.soldierEquipslotList,
                place(std::move(item), Location::Soldier, bodyPart, card.soldierID));
}

void wear(Account& account, LeaderSnap& leader, int bodyPart, GoodsSnap item) {
    replaceWorn(account, leader.leaderEquipslotList,
                place(std::move(item), Location::Leader, bodyPart, Id{}, leader.leaderID));
}

}  // namespace salient::server
