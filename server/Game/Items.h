#pragma once

#include "server/Frame/Refusal.h"
#include "server/Game/Account.h"

// The places of items. Plain gains and costs are simpler through Awards.h.
namespace salient::server {

/// An item of that template at level 1, not yet in any place.
GoodsSnap makeItem(int tempID, int count = 1);

/// Puts an item into the bag or among the fragments: onto its stack or, for equipment, into the first free slot.
void storeItem(Account& account, GoodsSnap item);
/// Takes `count` pieces out of a bag slot and returns them; refuses when it holds fewer.
GoodsSnap takeFromSlot(Account& account, int slot, int count = 1);

/// Where a thing lies: in a slot of the bag, or on a body part of a card or a commander.
struct ItemPlace {
    Location location{};
    int slot = 0;
    Id soldierID{};
    Id leaderID{};
};
/// The thing in a place; refuses unless it is of that template. Good until things are moved.
GoodsSnap& itemAt(Account& account, const ItemPlace& place, int tempID);
/// The piece of equipment that a request names by its place and template.
template <class Request>
GoodsSnap& pieceOf(Account& account, const Request& request) {
    const ItemPlace place{given(request.locationType), given(request.slotNum), request.soldierID.value_or(Id{}),
                          request.leaderID.value_or(Id{})};
    return itemAt(account, place, given(request.equipTempID));
}
/// Takes `count` pieces of it away and returns them; refuses when there are fewer.
GoodsSnap takeItemAt(Account& account, const ItemPlace& place, int tempID, int count = 1);

/// Sorts the troops' equipment within the bag's slots that hold it, by quality and level, the best first. That of
/// commanders stays where it lies: the first pieces of the bag are the ones fed to another.
void tidyBag(Account& account);

/// How many pieces of a template lie in the bag or among the fragments.
int countItems(const Account& account, int tempID);
/// Takes pieces of a template, the lowest levels first; refuses when there are fewer.
void takeItems(Account& account, int tempID, int count);

/// Puts equipment on a body part. What was worn there goes into the bag.
void wear(Account& account, SoldierSnap& card, int bodyPart, GoodsSnap item);
void wear(Account& account, LeaderSnap& leader, int bodyPart, GoodsSnap item);

}  // namespace salient::server
