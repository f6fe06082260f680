// The continuous recharge: whoever buys diamonds on several days of a round is rewarded for each of them and for all.

#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Operat.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Post.h"
#include "server/Game/Recharges.h"
#include "server/Game/Welfare.h"

namespace salient::server {
namespace {

using CommonRedPoint::Type;

std::int64_t todaysNumber() {
    return base::Clock::dayNumber(base::Clock::now());
}

constexpr int kRoundDays = 7;
constexpr int kDailyGold = 60;
constexpr int kDaysForTotal = 3;
constexpr int kTotalRow = 0;
// Day 0 falls on a Thursday, three days after Monday. Adding 3 makes day 0 the fourth day of its
// round, and day 4, a Monday, gives (4 + 3) / 7 = 1 and opens the next.
constexpr int kEpochWeekday = 3;  ///< Counted from Monday, on which rounds begin.

// The gold and its gift belong to one day, the count and the total reward to the whole round.
// countCharge fills the record, takeChargeReward sets the two taken flags, and turnChargeDay mails
// what is left over and clears whatever has run out.
struct ChargeRound {
    static constexpr std::string_view kKey = "chargeRound";
    std::int64_t day = 0;  ///< The local day of the next two.
    int gold = 0;          ///< Bought on it.
    bool isTaken = false;  ///< Its gift.
    // Counts the days on which the gold reached kDailyGold. They need not follow one another,
    // since nothing compares their dates.
    int daysReached = 0;   ///< In this round.
    bool isTotalTaken = false;
    FIELDS(day, gold, isTaken, daysReached, isTotalTaken)

    bool hasGift() const { return gold >= kDailyGold && !isTaken; }
    bool hasTotal() const { return daysReached >= kDaysForTotal && !isTotalTaken; }
};

std::int64_t roundOf(std::int64_t day) {
    return (day + kEpochWeekday) / kRoundDays;
}

/// From 1 to 7.
int dayOfRound(std::int64_t day) {
    return static_cast<int>((day + kEpochWeekday) % kRoundDays) + 1;
}

// Day numbers start at 0 and days of a month at 1, hence the added one. The whole number goes in
// as a day of the first month, so fromLocal has to carry the excess over into months and years.
std::int64_t startOfDay(std::int64_t day) {
    return base::Clock::fromLocal({.day = static_cast<int>(day) + 1});
}

std::string dateText(std::int64_t day) {
    const base::Clock::LocalTime date = base::Clock::toLocal(startOfDay(day));
    return fmt::format("{}月{}日", date.month, date.day);
}

// Row 0 holds the reward for the whole round, rows 1 to 7 those of its days.
const std::string& chargeReward(int tempID) {
    return DataManager::requireItem("ChargeRewardTemp", "tempID", tempID).text("reward");
}

/// What was earned and not taken comes by mail.
void turnChargeDay(Player& player, const DayBegan&) {
    ChargeRound& round = player.state<ChargeRound>();
    const std::int64_t today = todaysNumber();
    const auto mail = [&](int row) {
        sendMail(player, {.sender = "后勤处",
                          .title = "充值奖励补发",
                          .content = "你有一份连续充值的奖励还没有领取，现随信补发。",
                          .mailItem = chargeReward(row)});
    };
    // The mails go out before the record is overwritten, because both tests and the row number
    // still need the old day. If 60 gold was bought on a Tuesday and the gift left untaken, row 2
    // is mailed.
    if (round.hasGift()) mail(dayOfRound(round.day));
    if (roundOf(round.day) == roundOf(today)) {
        // Within a round, gold and isTaken fall back to their defaults while the progress towards
        // the total is carried over. An untaken total is not mailed yet, as it can still be
        // claimed until the round ends.
        round = {.day = today, .daysReached = round.daysReached, .isTotalTaken = round.isTotalTaken};
    } else {
        if (round.hasTotal()) mail(kTotalRow);
        round = {.day = today};
    }
}

// A day counts once, at the purchase that crosses the threshold: 30 gold and then 40 make 70 and
// raise daysReached by one, and a further 100 changes only the gold. The gold of an earlier day is
// not cleared here, so turnChargeDay must have run first.
void countCharge(Player& player, const Recharged& recharged) {
    ChargeRound& round = player.state<ChargeRound>();
    const bool hadReached = round.gold >= kDailyGold;
    round.day = todaysNumber();
    round.gold += recharged.gold;
    if (!hadReached && round.gold >= kDailyGold) ++round.daysReached;
}

ChargeOpenRequest::Reply describeChargeRound(Player& player, const ChargeOpenRequest&) {
    const ChargeRound& round = player.state<ChargeRound>();
    const int today = dayOfRound(todaysNumber());
    // The Monday of this round. On a Wednesday today is 3, so begin lies two days back, leftDay is
    // 5 with today included, and the loop below lists days 3 to 7.
    const std::int64_t begin = todaysNumber() - (today - 1);
    ChargeOpenRequest::Reply reply{.openTime = startOfDay(begin) * 1000,
                                   .closeTime = startOfDay(begin + kRoundDays) * 1000,
                                   .sysTime = base::Clock::nowMs(),
                                   .leftDay = kRoundDays - today + 1,
                                   .needGold = std::max(0, kDailyGold - round.gold),
                                   .totalReward = chargeReward(kTotalRow),
                                   .total = round.hasTotal() ? 2 : round.isTotalTaken};
    for (int day = today; day <= kRoundDays; ++day) {
        reply.chargeSnaps.push_back(
            {.tempID = day, .time = dateText(begin + day - 1), .reward = chargeReward(day), .isRec = 1});
    }
    // The list starts with today, so the front entry is the only one whose state can differ from
    // 1: 2 means ready to take, 3 taken. The total uses 2 for ready, 1 for taken and 0 for
    // neither.
    if (round.gold >= kDailyGold) reply.chargeSnaps.front().isRec = round.isTaken ? 3 : 2;
    return reply;
}

ChargeRewardRequest::Reply takeChargeReward(Player& player, const ChargeRewardRequest& request) {
    ChargeRound& round = player.state<ChargeRound>();
    const bool isTotal = given(request.tempID) == kTotalRow;
    // A daily gift can be claimed only under the number of the day it was earned on; any other day
    // of the round is refused. Setting the flag afterwards makes a repeated request fail this same
    // check.
    refuseUnless(isTotal ? round.hasTotal() : round.hasGift() && request.tempID == dayOfRound(round.day),
                 "奖励不可领取");
    (isTotal ? round.isTotalTaken : round.isTaken) = true;
    grant(player, chargeReward(*request.tempID));
    markAgain(player, Type::Recharge);
    return {.isSuccess = 1};
}

void markChargeRewards(Player& player, const RewardsCounted& counted) {
    const ChargeRound& round = player.state<ChargeRound>();
    // These are the tests that takeChargeReward applies, so the mark appears just when there is
    // something to claim.
    if (round.hasGift() || round.hasTotal()) counted.due.push_back(Type::Recharge);
}

const Registration chargeRoundHandlers{turnChargeDay, countCharge, describeChargeRound, takeChargeReward,
                                       markChargeRewards};

}  // namespace
}  // namespace salient::server
