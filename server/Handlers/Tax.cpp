#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"
#include "server/Game/Player.h"

namespace salient::server {
namespace {

/// The first collection needs no waiting. Nothing piles up beyond one interval.
GuanKaTaxRequest::Reply collectTax(Player& player, const GuanKaTaxRequest& request) {
    constexpr std::int64_t kSecondsPerHour = 3600;
    GuanKaSnap& record = found(player.findStage(given(request.guanKaTempID)), "关卡尚未开启");
    const Row& stage = DataManager::requireItem("GuanKaTemp", "tempID", record.guanKaTempID);
    refuseUnless(record.isPass && !stage.text("intervalHour").empty(), "该关卡没有税收");
    const std::int64_t now = base::Clock::now();
    refuseUnless(now - record.lastReceiveTime >= stage.integer("intervalHour") * kSecondsPerHour, "征税时间未到");

    record.lastReceiveTime = now;
    const int money = stage.integer("recoveryMoney");
    grant(player, coins(money));
    return {.money = money, .guanKaSnapList = {record}};
}

/// The client counts from the last collection, which a clock that was ahead has put into the future.
void keepTaxDue(Player& player, const TimePassed&) {
    for (GuanKaSnap& stage : player.stages) {
        stage.lastReceiveTime = std::min(stage.lastReceiveTime, base::Clock::now());
    }
}

const Registration taxHandlers{collectTax, keepTaxDue};

}  // namespace
}  // namespace salient::server
