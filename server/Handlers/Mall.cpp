#include "common/Protocol/Mall.h"

#include <algorithm>

#include "base/Clock.h"
#include "common/Protocol/Player.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Purchases.h"

namespace salient::server {
namespace {

constexpr int kFreeDrawsPerDay = 5;
constexpr int kDepotRedPoint = 7;

/// The free card draws. All are ready until a draw is made.
struct FreeDraws {
    static constexpr std::string_view kKey = "freeDraws";
    std::vector<std::int64_t> readyAt{0, 0, 0};  ///< Seconds since the epoch, by pool.
    int usedToday = 0;                           ///< Of the first pool.
    FIELDS(readyAt, usedToday)
};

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
        player.push(RedPointNotify{.key = kDepotRedPoint});
    }
}

const Registration registration{describeDraws, renewDraws, markFreeDraw};

}  // namespace
}  // namespace salient::server
