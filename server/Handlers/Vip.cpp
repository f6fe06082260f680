#include "common/Protocol/Vip.h"

#include "server/Game/Purchases.h"

namespace salient::server {
namespace {

VipFunTimesRequest::Reply countPurchases(Player& player, const VipFunTimesRequest&) {
    const Purchases& today = player.state<Purchases>();
    return {.buyMoney = today.coins, .jingji = today.arenaAttempts, .buyPower = today.stamina};
}

VipInforRequest::Reply describeVip(Player& player, const VipInforRequest&) {
    return {.vipLevel = player.record.vipLevel, .payTotal = player.record.sumCharge};
}

const Registration registration{countPurchases, describeVip};

}  // namespace
}  // namespace salient::server
