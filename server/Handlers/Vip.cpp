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

VipFunRequest::Reply buyFunction(Player& player, const VipFunRequest& request) {
    bool served = false;
    player.announce(VipFunctionWanted{given(request.funID), given(request.number), served});
    refuseUnless(served);
    return {.result = 1};
}

const Registration vipHandlers{buyFunction, countPurchases, describeVip};

}  // namespace
}  // namespace salient::server
