/*
 * Judges the tutorial's tasks afresh from the player's present state at each call and keeps
 * nothing in between. The questions start from the fielded cards of one occupation, found through
 * the saved line-up. A tank that already wears a gun comes before one that could put a gun on, so
 * the card from `tank` is the same one that the equipment deeds are judged by.
 */
#include "client/Layer/Troop/TroopLesson.h"

#include <algorithm>

#include "client/Global/OpenControl.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "client/Global/RedPointSystem/Affordable.h"
#include "client/Global/Troops.h"

namespace salient::TroopLesson {
namespace {

constexpr int kGunPart = 0;

/// The fielded cards of an occupation.
std::vector<const SoldierSnap*> fielded(Occupation occupation) {
    // A grid slot whose `soldierID` matches no card is passed over, so the result holds no null
    // pointers.
    std::vector<const SoldierSnap*> cards;
    for (const FormationGridSnap& slot : PlayerInfo::state.formationGridSnapList) {
        const SoldierSnap* card = PlayerInfo::findCard(slot.soldierID);
        if (card && Tool::getOccupationInTempID(card->tempID) == occupation) cards.push_back(card);
    }
    return cards;
}

// Null both when the card has no record for the gun's slot and when that record holds no goods.
// Otherwise it points into the card's own list.
const GoodsSnap* gunOf(const SoldierSnap& card) {
    const BagGoodsSnap* worn = findRecord(card.soldierEquipslotList, &BagGoodsSnap::slotIndex, kGunPart);
    return worn && worn->snap ? &*worn->snap : nullptr;
}

const SoldierSnap* armedTank() {
    const auto tanks = fielded(Occupation::Tank);
    const auto armed = std::ranges::find_if(tanks, [](const SoldierSnap* card) { return gunOf(*card) != nullptr; });
    return armed == tanks.end() ? nullptr : *armed;
}

const SoldierSnap* unarmedTank() {
    const auto tanks = fielded(Occupation::Tank);
    const auto ready = std::ranges::find_if(tanks, [](const SoldierSnap* card) {
        return Affordable::toEquip(Occupation::Tank, card->soldierEquipslotList, kGunPart);
    });
    return ready == tanks.end() ? nullptr : *ready;
}

}  // namespace

Deed fieldArtillery() {
    if (!fielded(Occupation::Artillery).empty()) return Deed::Done;
    // Every grid record takes up room: with a formation count of 4 and 4 records, the deed is
    // impossible whatever the player owns.
    const bool hasRoom = std::ssize(PlayerInfo::state.formationGridSnapList) < OpenControl::getFormationCount().count;
    return hasRoom && !Tool::getOccupationList(Occupation::Artillery).empty() ? Deed::Open : Deed::Impossible;
}

Deed wearEquipment() {
    if (armedTank()) return Deed::Done;
    return unarmedTank() ? Deed::Open : Deed::Impossible;
}

Deed improveEquipment() {
    // The first armed tank alone counts, so a levelled gun on a second tank does not make this
    // done.
    const SoldierSnap* card = armedTank();
    if (!card) return Deed::Impossible;
    const GoodsSnap& gun = *gunOf(*card);
    if (gun.level > 1) return Deed::Done;
    return Affordable::toLevelUp(gun) ? Deed::Open : Deed::Impossible;
}

const SoldierSnap* tank() {
    const SoldierSnap* armed = armedTank();
    return armed ? armed : unarmedTank();
}

}  // namespace salient::TroopLesson
