#include "common/Protocol/Mall.h"

#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Player.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"

namespace salient::server {
namespace {

constexpr int kFreeDrawsPerDay = 5;
constexpr int kBlackMarketVip = 9;

/// The free card draws. All are ready until a draw is made.
struct FreeDraws {
    static constexpr std::string_view kKey = "freeDraws";
    std::vector<std::int64_t> readyAt{0, 0, 0};  ///< Seconds since the epoch, by pool.
    int usedToday = 0;                           ///< Of the first pool.
    FIELDS(readyAt, usedToday)
};

struct BlackMarket {
    static constexpr std::string_view kKey = "blackMarket";
    bool isUnlocked = false;
    FIELDS(isUnlocked)
};

UnLockBlackRequest::Reply unlockBlackMarket(Player& player, const UnLockBlackRequest&) {
    bool& isUnlocked = player.state<BlackMarket>().isUnlocked;
    refuseUnless(!isUnlocked, "黑市已经解锁");
    requireOpen(player, OpenControl::func::shop2);
    refuseUnless(player.record.vipLevel >= kBlackMarketVip, fmt::format("黑市VIP{}级开放解锁权!", kBlackMarketVip));
    take(player, diamonds(DataManager::getTempData("FirstRecharge").at(0)->integer("unlockShop")));
    isUnlocked = true;
    return {.isSuccess = 1};
}

void tellBlackMarket(Player& player, const Entering& event) {
    event.snapshot.unLock = player.state<BlackMarket>().isUnlocked;
}

GetExtractCardRequest::Reply describeDraws(Player& player, const GetExtractCardRequest&) {
    const FreeDraws& draws = player.state<FreeDraws>();
    GetExtractCardRequest::Reply reply{.freeTime = kFreeDrawsPerDay - draws.usedToday, .totalTime = kFreeDrawsPerDay};
    for (const std::int64_t readyAt : draws.readyAt) {
        reply.leftTimes.push_back(static_cast<int>(std::max<std::int64_t>(0, readyAt - base::Clock::now())));
    }
    return reply;
}

void renewDraws(Player& player, const DayBegan&) {
    player.state<FreeDraws>().usedToday = 0;
}

void markFreeDraw(Player& player, const RedPointsWanted&) {
    const GetExtractCardRequest::Reply draws = describeDraws(player, {});
    if ((draws.freeTime > 0 && draws.leftTimes[0] == 0) || draws.leftTimes[1] == 0) {
        player.push(RedPointNotify{.key = CommonRedPoint::Type::Shop});
    }
}

const Registration mallHandlers{unlockBlackMarket, tellBlackMarket, describeDraws, renewDraws, markFreeDraw};

}  // namespace
}  // namespace salient::server
