#pragma once

#include "common/Protocol/Vip.h"

namespace salient::RechargeManager {

/// Has the server open an order for the offer, and then the channel take the payment. What comes of that only the
/// server's pushes tell.
void inputMoney(const PaySnap& offer);
/// Hands an open order to the channel.
void charge_logic(const ChargeTempRequest::Reply& order, const PaySnap& offer);

}  // namespace salient::RechargeManager
