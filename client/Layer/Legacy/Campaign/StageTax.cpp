/*
 * Works out when a stage's tax is ready, writes the wait as a clock, and asks the server for the
 * coins.
 */
#include "client/Layer/Legacy/Campaign/StageTax.h"

#include <algorithm>

#include "base/Clock.h"
#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"

namespace salient {

// Stays between -1 and the whole interval, even if the clock runs behind the last collection. With
// 2 hours, 1800 seconds gone give 5400, and 9000 give -1.
int StageTax::secondsLeft(const StageView& stage) {
    constexpr int kSecondsPerHour = 3600;
    const std::int64_t elapsed = std::max<std::int64_t>(0, base::Clock::now() - stage.record.lastReceiveTime);
    const std::int64_t interval = stage.row->integer("intervalHour") * kSecondsPerHour;
    return static_cast<int>(std::max<std::int64_t>(-1, interval - elapsed));
}

std::string StageTax::clockText(int seconds) {
    return fmt::format("{}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

void StageTax::collect(Owner owner, int stageID, std::function<void(std::optional<int> coins)> done) {
    const auto store = [stageID, done](const GuanKaTaxRequest::Reply& reply) {
        // Stored before `done` runs, so that `done` already finds the new records in `PlayerInfo`.
        PlayerInfo::changeGuanka(reply.guanKaSnapList);
        const bool isTold = std::ranges::count(reply.guanKaSnapList, stageID, &GuanKaSnap::guanKaTempID) > 0;
        done(isTold && !reply.refused ? std::optional(reply.money) : std::nullopt);
    };
    NetworkManager::sendPack(owner, GuanKaTaxRequest{.guanKaTempID = stageID}, store, [done] { done(std::nullopt); });
}

}  // namespace salient
