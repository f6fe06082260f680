/*
 * Prices repeatable purchases by how many were made today, charges for them and reads VIP limits;
 * the counts return to zero when a day begins.
 */
#include "server/Game/Purchases.h"

#include "common/Data/DataManager.h"
#include "server/Game/Awards.h"
#include "server/Game/Events.h"

namespace salient::server {
namespace {

void forgetPurchases(Player& player, const DayBegan&) {
    player.state<Purchases>() = {};
}

const Registration purchasesHandlers{forgetPurchases};

}  // namespace

int priceOfNext(int count, std::string_view priceColumn) {
    // Rows are numbered from 1: after 2 purchases row 3 is read, and a missing row means today's
    // purchases are used up.
    return found(DataManager::getDataItem("BuyNumberCost", "number", count + 1), "今日购买次数已用完")
        .integer(priceColumn);
}

void payForNext(Account& account, int& count, std::string_view priceColumn) {
    take(account, diamonds(priceOfNext(count, priceColumn)));
    ++count;
}

int vipAllowance(const Account& account, std::string_view column) {
    return DataManager::requireItem("VipTemp", "vip", account.record.vipLevel).integer(column);
}

}  // namespace salient::server
