// The card draws of the supply station.

#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Mall.h"
#include "common/Rules/Terms.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/Events.h"
#include "server/Game/Moments.h"
#include "server/Game/Welfare.h"

namespace salient::server {
namespace {

using Constant::TYPETAB;

enum Pool : int { kCoinPool = 1, kDiamondPool, kElitePool };

constexpr int kFreeDrawsPerDay = 5;  ///< Of the first pool.
constexpr std::int64_t kSecondsBetweenFreeDraws[] = {10 * 60, 24 * 3600};
constexpr int kDrawsAtOnce = 10;

constexpr int kHotTroops = 3;
constexpr int kHotTroopQuality = 4;
constexpr int kHotFactor = 5;  ///< How much more often a featured troop comes.

constexpr int kFirstTroopQuality = 2;
/// What a ten-draw holds at least one of, by pool.
constexpr int kPromisedQuality[] = {1, 3, 3};

/// The free draws. All are ready until a draw is made.
struct FreeDraws {
    static constexpr std::string_view kKey = "freeDraws";
    std::vector<std::int64_t> readyAt{0, 0};  ///< Seconds since the epoch, for the first two pools.
    int usedToday = 0;                        ///< Of the first pool.
    bool hasDrawn = false;                    ///< A single draw from the first pool.
    FIELDS(readyAt, usedToday, hasDrawn)
};

/// What a pool may give, and how likely against the rest.
struct Lot {
    Award award;
    int weight = 0;
};

std::int64_t nextMidnight() {
    const base::Clock::LocalTime today = base::Clock::toLocal(base::Clock::now());
    return base::Clock::fromLocal({.year = today.year, .month = today.month, .day = today.day + 1});
}

std::int64_t& readyAt(FreeDraws& draws, int pool) {
    draws.readyAt.resize(std::size(kSecondsBetweenFreeDraws));  // A damaged save may hold fewer.
    return draws.readyAt[pool - 1];
}

/// Until the pool's next free draw. The first pool's may have to wait for the new day.
int secondsLeft(FreeDraws& draws, int pool) {
    const std::int64_t now = base::Clock::now();
    std::int64_t left = waitLeft(readyAt(draws, pool), now, kSecondsBetweenFreeDraws[pool - 1]);
    if (pool == kCoinPool && draws.usedToday >= kFreeDrawsPerDay) left = std::max(left, nextMidnight() - now);
    return static_cast<int>(left);
}

std::vector<int> secondsLeft(FreeDraws& draws) {
    return {secondsLeft(draws, kCoinPool), secondsLeft(draws, kDiamondPool)};
}

bool isFree(FreeDraws& draws, int pool) {
    return pool != kElitePool && secondsLeft(draws, pool) == 0;
}

bool isTroop(const Award& award, int lowestQuality = 1) {
    return award.type == TYPETAB::SOLDIER && troopRow(award.id).integer("starLevel") >= lowestQuality;
}

/// The troops that the third pool features today, the same for everybody.
std::vector<int> hotTroops() {
    std::vector<int> troops;
    for (const Row* row : DataManager::getDataInsertTable("DrawChance", "pool", kElitePool)) {
        const Award award = Tool::splitGoods1(row->text("award"));
        if (isTroop(award, kHotTroopQuality)) troops.push_back(award.id);
    }
    base::Random(base::Clock::dayNumber(base::Clock::now())).shuffle(troops);
    troops.resize(std::min<std::size_t>(troops.size(), kHotTroops));
    return troops;
}

std::vector<Lot> lotsOf(int pool) {
    const std::vector<int> hot = pool == kElitePool ? hotTroops() : std::vector<int>{};
    std::vector<Lot> lots;
    for (const Row* row : DataManager::getDataInsertTable("DrawChance", "pool", pool)) {
        Lot lot{Tool::splitGoods1(row->text("award")), row->integer("chance")};
        if (isTroop(lot.award) && std::ranges::count(hot, lot.award.id) > 0) lot.weight *= kHotFactor;
        lots.push_back(lot);
    }
    return lots;
}

/// Draws a lot. A troop then leaves the others, as a card and as fragments: the client tells entries apart by their id.
Award drawFrom(std::vector<Lot>& lots, base::Random& random) {
    int total = 0;
    for (const Lot& lot : lots) total += lot.weight;
    int ticket = random.between(1, total);
    const Award drawn = std::ranges::find_if(lots, [&](const Lot& lot) { return (ticket -= lot.weight) <= 0; })->award;
    if (drawn.type != TYPETAB::GOODS) {
        std::erase_if(lots,
                      [&](const Lot& lot) { return lot.award.type != TYPETAB::GOODS && lot.award.id == drawn.id; });
    }
    return drawn;
}

std::vector<Award> drawTen(int pool, base::Random& random) {
    std::vector<Lot> lots = lotsOf(pool);
    std::vector<Award> drawn;
    while (std::ssize(drawn) < kDrawsAtOnce) drawn.push_back(drawFrom(lots, random));

    const auto isPromised = [&](const Award& award) { return isTroop(award, kPromisedQuality[pool - 1]); };
    if (std::ranges::none_of(drawn, isPromised)) {
        std::erase_if(lots, [&](const Lot& lot) { return !isPromised(lot.award); });
        random.pick(drawn) = drawFrom(lots, random);
    }
    return drawn;
}

/// The very first draw, with which the tutorial ends, is a troop that the player lacks; nothing if he has them all.
std::optional<Award> firstTroop(Player& player) {
    std::vector<Award> lacking;
    for (const Row* troop : DataManager::getDataInsertTable("SoldierTemp", "starLevel", kFirstTroopQuality)) {
        const Award award{TYPETAB::SOLDIER, troop->integer("tempID"), 1};
        if (countOf(player, award) == 0) lacking.push_back(award);
    }
    if (lacking.empty()) return {};
    return player.random().pick(lacking);
}

const Row& openPool(const Player& player, std::optional<int> cardType) {
    requireOpen(player, OpenControl::func::shop);
    const Row& pool = found(DataManager::getDataItem("TrainMallTemp", "cardType", given(cardType)));
    if (cardType == kElitePool) {
        refuseUnless(player.record.vipLevel >= Terms::kEliteDrawVip, fmt::format("VIP{}级开放", Terms::kEliteDrawVip));
    }
    return pool;
}

Award priceOf(const Row& pool, std::string_view column) {
    return {TYPETAB{pool.integer("costType")}, 0, pool.integer(column)};
}

/// A free draw comes first, then a cup, then the price.
void payForOne(Player& player, const Row& row) {
    const int pool = row.integer("cardType");
    FreeDraws& draws = player.state<FreeDraws>();
    const Award cup = goods(Constant::kDrawCupID, 1);
    if (isFree(draws, pool)) {
        readyAt(draws, pool) = base::Clock::now() + kSecondsBetweenFreeDraws[pool - 1];
        if (pool == kCoinPool) ++draws.usedToday;
        player.push(DepotTimeResetNotify{.leftTimes = secondsLeft(draws)});
    } else if (pool == kDiamondPool && countOf(player, cup) > 0) {
        take(player, cup);
    } else {
        take(player, priceOf(row, "oneCost"));
    }
}

/// Gives what was drawn and adds it to the reply's list, and to `replaced` if it came as something else.
std::string deliver(Player& player, const Award& drawn, std::vector<AwardSnap>& replaced) {
    if (drawn.type != TYPETAB::SOLDIER) {
        grant(player, drawn);
    } else if (const Award got = grantTroop(player, drawn.id); got != drawn) {
        replaced.push_back({static_cast<int>(got.type), got.id, got.num});
    }
    return fmt::format("{},{},{}", static_cast<int>(drawn.type), drawn.id, drawn.num);
}

ExtractCardRequest::Reply drawOne(Player& player, const ExtractCardRequest& request) {
    const Row& row = openPool(player, request.cardType);
    payForOne(player, row);
    std::optional<Award> drawn;
    if (request.cardType == kCoinPool && !std::exchange(player.state<FreeDraws>().hasDrawn, true)) {
        drawn = firstTroop(player);
    }
    if (!drawn) {
        std::vector<Lot> lots = lotsOf(*request.cardType);
        drawn = drawFrom(lots, player.random());
    }
    ExtractCardRequest::Reply reply{.result = 1};
    reply.tempID = deliver(player, *drawn, reply.soilderSnaps);
    player.announce(DeedDone{Deed::DrawCard});
    return reply;
}

TenExtractCardRequest::Reply drawMany(Player& player, const TenExtractCardRequest& request) {
    take(player, priceOf(openPool(player, request.cardType), "threeCost"));
    TenExtractCardRequest::Reply reply{.result = 1};
    for (const Award& drawn : drawTen(*request.cardType, player.random())) {
        reply.tempIDs.push_back(deliver(player, drawn, reply.soilderSnaps));
    }
    player.announce(DeedDone{Deed::DrawCard, kDrawsAtOnce});
    return reply;
}

GetExtractCardRequest::Reply describeDraws(Player& player, const GetExtractCardRequest&) {
    FreeDraws& draws = player.state<FreeDraws>();
    GetExtractCardRequest::Reply reply{
        .leftTimes = secondsLeft(draws), .freeTime = kFreeDrawsPerDay - draws.usedToday, .totalTime = kFreeDrawsPerDay};
    for (const int troop : hotTroops()) {
        reply.hotCard.push_back(fmt::format("{},{},1", static_cast<int>(TYPETAB::SOLDIER), troop));
    }
    return reply;
}

void renewDraws(Player& player, const DayBegan&) {
    player.state<FreeDraws>().usedToday = 0;
}

void markFreeDraw(Player& player, const RewardsCounted& counted) {
    FreeDraws& draws = player.state<FreeDraws>();
    if (isFree(draws, kCoinPool) || isFree(draws, kDiamondPool)) counted.due.push_back(CommonRedPoint::Type::Shop);
}

const Registration drawHandlers{drawOne, drawMany, describeDraws, renewDraws, markFreeDraw};

}  // namespace
}  // namespace salient::server
