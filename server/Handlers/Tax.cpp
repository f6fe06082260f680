#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "server/Game/Awards.h"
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

const Registration taxHandlers{collectTax};

}  // namespace
}  // namespace salient::server
