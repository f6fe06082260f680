/*
 * Runs a purchase in two steps: the server first opens an order for the offer, and its reply is
 * then joined with the offer's own data and passed to the payment SDK as JSON text.
 */
#include "client/Layer/Vip/RechargeManager.h"

#include "base/Json.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "native/Game.h"

namespace salient::RechargeManager {

void inputMoney(const PaySnap& offer) {
    NetworkManager::sendPack(Owner::none(), ChargeTempRequest{.value = offer.shopID},
                             [offer](const ChargeTempRequest::Reply& reply) {
                                 if (reply.isSuccess == 1) return charge_logic(reply, offer);
                                 ShowText::createAndRun("请求失败");
                             });
}

void charge_logic(const ChargeTempRequest::Reply& order, const PaySnap& offer) {
    Game::SDKDoPay(base::Json::object({{"tradeID", order.payID},
                                       {"extraInfo", order.extraInfo},
                                       {"ptID", offer.ptID},
                                       {"money", offer.money},
                                       {"gold", offer.gold},
                                       {"description", offer.description}})
                       .dump());
}

}  // namespace salient::RechargeManager
