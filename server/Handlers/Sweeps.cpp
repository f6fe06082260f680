// Getting more out of stages that are passed: sweeps and their cool-down, resets of the day's attempts, and the bonuses
// on experience and coins.

#include <algorithm>

#include "base/Clock.h"
#include "common/Data/Campaign.h"
#include "common/Protocol/Player.h"
#include "server/Game/Awards.h"
#include "server/Game/Deeds.h"
#include "server/Game/GoodsUsed.h"
#include "server/Game/Moments.h"
#include "server/Game/Purchases.h"
#include "server/Game/Stages.h"

namespace salient::server {
namespace {

constexpr std::int64_t kCoolDownMsPerSweep = 10'000;
// Also fixes the longest cool-down, 3 sweeps of 10,000 ms each.
constexpr int kMostSweepsAtOnce = 3;
constexpr int kBonusPercent = 50;

// The moment the next sweep is allowed, in milliseconds since the epoch; 0 means no waiting.
struct Sweeps {
    static constexpr std::string_view kKey = "sweeps";
    std::int64_t readyAtMs = 0;
    FIELDS(readyAtMs)
};

/// When each bonus ends, in seconds since the epoch.
struct Bonuses {
    static constexpr std::string_view kKey = "stageBonuses";
    std::int64_t experience = 0;
    std::int64_t coins = 0;
    FIELDS(experience, coins)
};

std::int64_t coolDownLeft(Player& player) {
    return waitLeft(player.state<Sweeps>().readyAtMs, base::Clock::nowMs(), kMostSweepsAtOnce * kCoolDownMsPerSweep);
}

// All refusals about the stage, the attempts and the cool-down come before the tickets are taken.
// The runs are then rewarded one by one, each with its own entry in the reply.
WipeOutRequest::Reply sweep(Player& player, const WipeOutRequest& request) {
    const int stageID = given(request.guanKaTempID);
    const int times = given(request.times);
    refuseUnless(times == 1 || times == kMostSweepsAtOnce);
    const GuanKaSnap& record = found(player.findStage(stageID), "关卡尚未开启");
    refuseUnless(record.isPass, "通关后才能扫荡");
    // With a `numberLimit` of 5 and 3 passes today, 2 attempts are left: a single sweep goes
    // through, a triple one is refused.
    const int attemptsLeft = requirePlayable(player, stageID).integer("numberLimit") - record.passTimesDay;
    refuseUnless(attemptsLeft >= times, fmt::format("今日只剩{}次挑战机会", attemptsLeft));
    const std::int64_t coolDown = coolDownLeft(player);
    // Rounds up, so that a wait of 1 ms reads as 1 second and not as 0.
    refuseUnless(coolDown == 0, fmt::format("扫荡冷却中，还需{}秒", (coolDown + 999) / 1000));
    take(player, goods(Campaign::kSweepTicket, times));

    WipeOutRequest::Reply reply;
    for (int run = 0; run < times; ++run) {
        reply.guanKaAwardSnapList.push_back(rewardStage(player, requirePlayable(player, stageID)));
    }
    // Can overwrite the old moment, since the sweep was refused unless that had passed. Three runs
    // set a wait of 30 seconds.
    player.state<Sweeps>().readyAtMs = base::Clock::nowMs() + times * kCoolDownMsPerSweep;
    player.announce(DeedDone{Deed::SweepStage, times});
    return reply;
}

WipeOutTimeRequest::Reply tellCoolDown(Player& player, const WipeOutTimeRequest&) {
    return {.leftTime = coolDownLeft(player)};
}

void clearCoolDown(Player& player, const VipFunctionWanted& wanted) {
    if (wanted.function != VipFunction::ClearSweepCoolDown) return;
    // The price follows from the time left, so it has to be worked out before the state is reset.
    take(player, diamonds(Campaign::sweepCoolDownPrice(coolDownLeft(player))));
    player.state<Sweeps>() = {};
    wanted.served = true;
}

BuyResetTimesRequest::Reply resetAttempts(Player& player, const BuyResetTimesRequest& request) {
    GuanKaSnap& stage = found(player.findStage(given(request.guanKaTempID)), "关卡尚未开启");
    // Without a pass today there is nothing to give back, and the player is not charged.
    refuseUnless(stage.passTimesDay > 0, "挑战次数已满");
    payForNext(player, stage.vipResetTimes, "resetPlot");
    // Only the day's count is cleared; the stage stays passed and keeps its stars.
    stage.passTimesDay = 0;
    return {.usedTimes = stage.passTimesDay, .usedVipResetTimes = stage.vipResetTimes};
}

// Returns a reference into the player's state, through which `prolongBonus` sets the new end.
// Whatever is not experience falls to coins, so callers must rule out other values first.
std::int64_t& endOf(Player& player, StageBuff buff) {
    Bonuses& bonuses = player.state<Bonuses>();
    return buff == StageBuff::Experience ? bonuses.experience : bonuses.coins;
}

// A bonus that has run out, or never began, has 0 seconds left rather than a negative number.
std::int64_t secondsLeft(Player& player, StageBuff buff) {
    return std::max<std::int64_t>(0, endOf(player, buff) - base::Clock::now());
}

void pushBonus(Player& player, StageBuff buff) {
    player.push(BuffNotify{.buffType = static_cast<int>(buff), .buffRemainTime = secondsLeft(player, buff)});
}

void tellBonus(Player& player, const BuffRequest& request) {
    const StageBuff buff{given(request.buffType)};
    // The request's number is cast unchecked, and `endOf` would take an unknown one for coins.
    refuseUnless(buff == StageBuff::Experience || buff == StageBuff::Coins);
    pushBonus(player, buff);
}

void prolongBonus(Player& player, const GoodsUsed& used) {
    if (used.effect != GoodsEffect::ExperienceBonus && used.effect != GoodsEffect::CoinBonus) return;
    const StageBuff buff = used.effect == GoodsEffect::CoinBonus ? StageBuff::Coins : StageBuff::Experience;
    // Adds to what is left: 600 seconds remaining and an amount of 3600 end the bonus 4200 seconds
    // from now. One that has run out starts afresh from now, not from its old end.
    endOf(player, buff) = base::Clock::now() + secondsLeft(player, buff) + used.amount;
    pushBonus(player, buff);
    used.served = true;
}

// Raises the winnings in the event itself, which is how the announcer gets them back. The division
// drops fractions: 75 coins gain 37 and become 112.
void applyBonuses(Player& player, const StageWon& won) {
    if (secondsLeft(player, StageBuff::Experience) > 0) won.playerExp += won.playerExp * kBonusPercent / 100;
    if (secondsLeft(player, StageBuff::Coins) > 0) won.coins += won.coins * kBonusPercent / 100;
}

const Registration sweepsHandlers{sweep,     tellCoolDown, clearCoolDown, resetAttempts,
                                  tellBonus, prolongBonus, applyBonuses};

}  // namespace
}  // namespace salient::server
