// Places of the bag, or of what cards and commanders wear, have changed.

#include "client/Com/EventHelper.h"
#include "client/Global/PlayerState.h"
#include "client/Global/Pushes/Pushes.h"
#include "client/Global/Records.h"
#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "common/Data/Occupation.h"
#include "common/Protocol/Goods.h"

namespace salient::PlayerInfo {
namespace {

using namespace Constant::Event;

/// The red points that a push touches, so that each is worked out once for the whole push.
struct Touched {
    // Each flag only ever goes from false to true while the places of one push are handled, so at
    // the end it tells whether at least one place touched that matter.
    bool troopEquipment = false;
    bool bag = false;
    bool commanderEquipment = false;
    bool commanderRecipes = false;

    // Runs after all places are stored. Either of the first two flags leads to a single
    // updateEquip call, so a push that changes both a card's slots and the bag doesn't repeat it.
    void passOn() const {
        if (troopEquipment || bag) TroopRead::updateEquip();
        if (bag) {
            TroopRead::updateJinjie();
            TroopRead::updateStar();
            CommanderRed::updateUnLockInfo();
        }
        if (commanderEquipment) CommanderRed::updateEquipInfo();
        if (commanderRecipes) CommanderRed::updateEquipMakeInfo();
    }
};

// False for an emptied place, because the null check on snap comes first and guards the two reads
// after it.
bool isCommanderEquipment(const BagGoodsSnap& place) {
    return place.snap && Occupation{place.snap->occupationLimit} == Occupation::Commander &&
           Constant::GoodsType{place.snap->goodsType} == Constant::GoodsType::EQUIPMENT;
}

// A card's list holds occupied slots only: a filled place replaces the entry with its slotIndex or
// is appended, an emptied one is erased. If the card isn't held, neither flag nor event follows.
void changeWornByCard(const BagGoodsSnap& place, const BagChangeNotify& push, Touched& touched) {
    SoldierSnap* card = storedCard(place.soldierID);
    if (!card) return;
    // A place whose goods name no card (soldierID 0) counts as emptied, just like one without
    // goods.
    if (place.snap && place.snap->soldierID) {
        storeRecord(card->soldierEquipslotList, &BagGoodsSnap::slotIndex, place);
    } else {
        eraseRecords(card->soldierEquipslotList, &BagGoodsSnap::slotIndex, place.slotIndex);
    }
    touched.troopEquipment = true;
    EventHelper::sendEvent(NET_SOLDIER_BAG_UPDATE, push);
}

void changeWornByCommander(const BagGoodsSnap& place, const BagChangeNotify& push, Touched& touched) {
    CommanderEntry* commander = storedOwnedCommander(place.leaderID);
    if (!commander) return;
    // Erasing first keeps one entry per slotIndex. An emptied place ends here, and a filled one
    // moves to the end of the list, so the order of the list says nothing about slots.
    eraseRecords(commander->equipSnapList, &BagGoodsSnap::slotIndex, place.slotIndex);
    if (place.snap) commander->equipSnapList.push_back(place);
    touched.commanderEquipment = true;
    EventHelper::sendEvent(NET_BAG_UPDATE, push);
}

void changeBagPlace(const BagGoodsSnap& place, const BagChangeNotify& push, Touched& touched) {
    // An emptied place no longer says what it held.
    const BagGoodsSnap* before = findRecord(state.bagGridList, &BagGoodsSnap::slotIndex, place.slotIndex);
    // This has to come before storeRecord, which overwrites the very record that `before` points
    // to. With the order reversed, taking commander equipment out of the bag would go unnoticed.
    if (isCommanderEquipment(place) || (before && isCommanderEquipment(*before))) touched.commanderEquipment = true;
    // Unlike the worn lists, the bag keeps an entry for an emptied place, with a null snap, so
    // readers of the list must check for it.
    storeRecord(playerState().bagGridList, &BagGoodsSnap::slotIndex, place);
    touched.bag = true;
    EventHelper::sendEvent(NET_BAG_UPDATE, push);
}

// Fragments are keyed by the template of the goods rather than by slot. A place without goods
// names no template, so it can't be matched and is skipped.
void changeFragment(const BagGoodsSnap& place, const BagChangeNotify& push, Touched& touched) {
    if (!place.snap) return;
    std::erase_if(playerState().commanderEquipSplictList, [&](const BagGoodsSnap& held) {
        return held.snap && held.snap->goodsTempID == place.snap->goodsTempID;
    });
    playerState().commanderEquipSplictList.push_back(place);
    touched.commanderRecipes = true;
    EventHelper::sendEvent(NET_NO_BAG_UPDATE, push);
}

}  // namespace

// Events go out once per place, red points once per push: three changed bag places send
// NET_BAG_UPDATE three times, but passOn runs once after the loop.
void onBagChange(const BagChangeNotify& push) {
    // A reset carries the whole bag, so the list is replaced instead of merged, and locationType
    // is not looked at.
    if (push.isReset) {
        playerState().bagGridList = push.bagGoodsSnapList;
        EventHelper::sendEvent(NET_BAG_UPDATE, push);
        return;
    }
    Touched touched;
    for (const BagGoodsSnap& place : push.bagGoodsSnapList) {
        switch (place.locationType) {
            case Location::Soldier: changeWornByCard(place, push, touched); break;
            case Location::Leader: changeWornByCommander(place, push, touched); break;
            case Location::Bag: changeBagPlace(place, push, touched); break;
            case Location::Fragment: changeFragment(place, push, touched); break;
            default: break;
        }
    }
    touched.passOn();
}

}  // namespace salient::PlayerInfo
