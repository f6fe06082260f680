// Hiring a mercenary for one battle. Generated players of about the hirer's level lend a card each.

#include "server/Game/Mercenaries.h"

#include <algorithm>

#include "common/Protocol/Guild.h"
#include "common/Stats/CardStats.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/OtherPlayers.h"

namespace salient::server {
namespace {

constexpr std::size_t kLenders = 8;

/// The `type` of a list that leaves out the offers which cannot be hired any more today.
constexpr int kHireableOnly = 1;

/// A player hires from each lender once a day.
struct Hires {
    static constexpr std::string_view kKey = "hires";
    std::vector<Id> lendersToday;
    std::optional<SoldierSnap> hired;  ///< The card hired last, until a battle of the server's has used it.
    FIELDS(lendersToday, hired)
};

/// Those nearest in level. The line-up is saved after the hire, so the choice must not depend on it.
std::vector<const Account*> lendersFor(const Account& hirer) {
    return nearestPlayers(
        kLenders, [](const Account& other) { return other.record.level; }, hirer.record.level);
}

/// Always the same one of his line-up, but not the same kind for every lender.
const SoldierSnap& cardLentBy(const Account& lender) {
    const auto pick = static_cast<std::size_t>(lender.fightValue) % lender.formation.size();
    return *lender.findSoldier(lender.formation[pick].soldierID);
}

/// An offer goes by the id of its card.
EmploySnap offerOf(const Account& lender) {
    const SoldierSnap& card = cardLentBy(lender);
    EmploySnap offer;
    offer.employID = offer.soilderID = offer.soldierID = card.soldierID;
    offer.playerID = lender.record.playerID;
    offer.name = lender.record.name;
    offer.tempID = card.tempID;
    offer.exp = card.exp;
    offer.expOfUpgrade = card.expOfUpgrade;
    offer.level = card.level;
    offer.soldierCount = card.soldierCount;
    offer.jieDuan = card.jieDuan;
    offer.fightValue = card.fightValue;
    offer.star = card.star;
    return offer;
}

bool hasHiredFrom(Player& player, const Account& lender) {
    return std::ranges::count(player.state<Hires>().lendersToday, lender.record.playerID) > 0;
}

HireListRequest::Reply listOffers(Player& player, const HireListRequest& request) {
    HireListRequest::Reply reply;
    for (const Account* lender : lendersFor(player)) {
        if (given(request.type) != kHireableOnly || !hasHiredFrom(player, *lender))
            reply.snaps.push_back(offerOf(*lender));
    }
    return reply;
}

SoldierReply hire(Player& player, const GuYongHireRequest& request) {
    for (const Account* lender : lendersFor(player)) {
        const SoldierSnap& card = cardLentBy(*lender);
        if (card.soldierID != given(request.employID)) continue;
        refuseUnless(!hasHiredFrom(player, *lender), "今天已经雇佣过该玩家的部队");
        take(player, coins(hirePrice(card.fightValue)));
        player.state<Hires>().lendersToday.push_back(lender->record.playerID);
        player.state<Hires>().hired = card;
        return {.snap = card};
    }
    refuse("该佣兵已被召回");
}

void forgetHires(Player& player, const DayBegan&) {
    player.state<Hires>().lendersToday.clear();
}

const Registration mercenariesHandlers{listOffers, hire, forgetHires};

}  // namespace

SoldierSnap takeHired(Player& player, Id employID) {
    auto& hired = player.state<Hires>().hired;
    refuseUnless(hired && hired->soldierID == employID, "该佣兵已被召回");
    return *std::exchange(hired, std::nullopt);
}

}  // namespace salient::server
