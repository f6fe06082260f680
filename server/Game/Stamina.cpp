#include "server/Game/Stamina.h"

#include <algorithm>

#include "base/Clock.h"
#include "common/Data/DataManager.h"
#include "server/Game/Events.h"

namespace salient::server {
namespace {

struct Recovery {
    static constexpr std::string_view kKey = "stamina";
    std::int64_t since = 0;  ///< The second from which the next point is counted.
    FIELDS(since)
};

int setting(std::string_view column) {
    return DataManager::requireItem("PlayerTemp", "tempID", 1).integer(column);
}

int roomBelowCap(const Account& account) {
    return std::max(0, setting("maxRecoveryTiLi") - account.record.tiLi);
}

void recover(Player& player, const TimePassed&) {
    const std::int64_t now = base::Clock::now();
    const int interval = setting("recoverySeconds");
    std::int64_t& since = player.state<Recovery>().since;
    const auto points = std::clamp<std::int64_t>((now - since) / interval, 0, roomBelowCap(player));
    player.record.tiLi += static_cast<int>(points);
    // Time spent at the cap earns nothing.
    since = roomBelowCap(player) == 0 ? now : std::min(now, since + points * interval);
}

const Registration staminaHandlers{recover};

}  // namespace

int staminaOf(const Account& account) {
    return account.record.tiLi + account.record.buyTiLi;
}

void gainStamina(Account& account, int amount) {
    const int belowCap = std::min(amount, roomBelowCap(account));
    account.record.tiLi += belowCap;
    account.record.buyTiLi += amount - belowCap;
}

void spendStamina(Account& account, int amount) {
    refuseUnless(amount >= 0);
    refuseUnless(staminaOf(account) >= amount, "体力不足");
    const int recovered = std::min(amount, account.record.tiLi);
    account.record.tiLi -= recovered;
    account.record.buyTiLi -= amount - recovered;
}

}  // namespace salient::server
