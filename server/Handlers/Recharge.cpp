// Diamonds for real money, or for what stands in for it.

#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Data/PayOffers.h"
#include "server/Frame/Orders.h"
#include "server/Frame/World.h"
#include "server/Game/Awards.h"
#include "server/Game/Recharges.h"

namespace salient::server {
namespace {

constexpr std::int64_t kDaySeconds = 24 * 3600;
constexpr std::int64_t kMonthCardRenewal = 3 * kDaySeconds;  ///< It can be bought again when less is left of it.

/// The offers whose first purchase has brought its extra diamonds.
struct DoubledOffers {
    static constexpr std::string_view kKey = "doubledOffers";
    std::vector<int> shopIDs;
    FIELDS(shopIDs)
};

// True while the offer still has its doubling: the table must allow it and the player must not
// have spent it.
bool isFirst(Player& player, const Row& offer) {
    const std::vector<int>& spent = player.state<DoubledOffers>().shopIDs;
    return offer.integer("firstDouble") == 1 && std::ranges::count(spent, offer.integer("shopID")) == 0;
}

PayListRequest::Reply listRecharges(Player& player, const PayListRequest&) {
    std::vector<PaySnap> offers;
    for (const Row* row : DataManager::getTempData("PayList")) {
        offers.push_back(payOffer(*row));
        // show is true when no doubling is waiting, either because it is spent or because the
        // offer has none.
        offers.back().show = !isFirst(player, *row);
    }
    return {.paySnaps = std::move(offers)};
}

// Only opens an order and hands its ticket to the client; the diamonds come from grantRecharge
// when the order is paid.
ChargeTempRequest::Reply openRecharge(Visit& visit, const ChargeTempRequest& request) {
    refuseUnless(visit.world.takesPayments, "暂未开放");
    Player& player = visit.player();
    const Row& offer = found(DataManager::getDataItem("PayList", "shopID", given(request.value)));
    const std::int64_t left = player.state<MonthCard>().until - base::Clock::now();
    // Offers without days skip the limit. An expired card has a negative remainder, so it passes.
    refuseUnless(offer.integer("days") == 0 || left < kMonthCardRenewal, "月卡还没有到期");
    const Orders::Ticket ticket = Orders::open(visit.world.store, visit.session.roleID, offer.integer("shopID"));
    return {.isSuccess = 1, .payID = ticket.payID, .extraInfo = ticket.secret};
}

// Takes the highest level whose payGold is reached, whatever the order of the rows, or 0 if none
// is.
int vipLevelFor(int sumCharge) {
    int level = 0;
    for (const Row* row : DataManager::getTempData("VipTemp")) {
        if (row->integer("payGold") <= sumCharge) level = std::max(level, row->integer("vip"));
    }
    return level;
}

void grantRecharge(Player& player, const OrderPaid& paid) {
    const Row& offer = DataManager::requireItem("PayList", "shopID", paid.shopID);
    const int gold = offer.integer("gold");
    grant(player, diamonds(gold));
    if (isFirst(player, offer)) {
        // The first purchase of an offer of 60 brings 120 diamonds, but sumCharge below rises by
        // 60 only.
        grant(player, diamonds(gold));
        player.state<DoubledOffers>().shopIDs.push_back(paid.shopID);
    }
    if (const int days = offer.integer("days"); days > 0) {
        std::int64_t& until = player.state<MonthCard>().until;
        // Days are added to the time still left: 30 days bought with 2 remaining give 32. An
        // expired card starts from now.
        until = std::max(until, base::Clock::now()) + days * kDaySeconds;
    }
    player.record.sumCharge += gold;
    // The maximum keeps a recharge from lowering a level that is already higher than the sum would
    // give.
    player.record.vipLevel = std::max(player.record.vipLevel, vipLevelFor(player.record.sumCharge));
    // Announced last, so that listeners such as welcomeCard see the new end of the card.
    player.announce(Recharged{paid.shopID, gold});
}

const Registration rechargeHandlers{listRecharges, openRecharge, grantRecharge};

}  // namespace
}  // namespace salient::server
