/*
 * Finds what a role owns by id or template, issues ids for new things, and joins the line-up with
 * its cards.
 */
#include "server/Game/Account.h"

#include "base/Error.h"

namespace salient::server {

// The player's id fills the digits above the last nine: player 7 gets 7000000001 first, then
// 7000000002. The counter is among the account's fields, so it goes on from there after loading.
Id Account::newId() {
    constexpr std::int64_t kIdsPerPlayer = 1'000'000'000;
    return Id{record.playerID.value() * kIdsPerPlayer + ++idsIssued};
}

SoldierSnap* Account::findSoldier(Id soldierID) {
    return findBy(soldiers, &SoldierSnap::soldierID, soldierID);
}

const SoldierSnap* Account::findSoldier(Id soldierID) const {
    return findBy(soldiers, &SoldierSnap::soldierID, soldierID);
}

GuanKaSnap* Account::findStage(int tempID) {
    return findBy(stages, &GuanKaSnap::guanKaTempID, tempID);
}

const GuanKaSnap* Account::findStage(int tempID) const {
    return findBy(stages, &GuanKaSnap::guanKaTempID, tempID);
}

const LeaderSnap& Account::leader() const {
    const LeaderSnap* leader = findBy(leaders, &LeaderSnap::isUse, 1);
    base::require(leader, "player {} has no commander in use", record.playerID);
    return *leader;
}

std::vector<FormationGridSnap> Account::formationWithCards() const {
    std::vector<FormationGridSnap> slots = formation;
    for (FormationGridSnap& slot : slots) {
        // Works on a copy, so the account's own slots stay without cards.
        if (const SoldierSnap* card = findSoldier(slot.soldierID)) slot.snap = *card;
    }
    return slots;
}

}  // namespace salient::server
