/*
 * Picks the message by comparing the purchases that the player's VIP level allows with those of
 * every VIP row; a higher level is advised only if some row allows more.
 */
#include "common/Rules/StaminaOffer.h"

#include <algorithm>

#include "common/Data/DataManager.h"

namespace salient {

std::string staminaSoldOut(int vipLevel) {
    constexpr std::string_view kPurchases = "buyPhysical";
    const int allowed = DataManager::requireItem("VipTemp", "vip", vipLevel).integer(kPurchases);
    const bool isMostAllowed = std::ranges::none_of(
        DataManager::getTempData("VipTemp"), [=](const Row* level) { return level->integer(kPurchases) > allowed; });
    return isMostAllowed ? "今日购买次数已用完" : "今日购买次数已用完，提升VIP等级可增加次数";
}

}  // namespace salient
