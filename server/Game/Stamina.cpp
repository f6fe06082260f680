/*
 * Keeps stamina in two parts: tiLi, which recovers with time up to a cap, and buyTiLi, which holds
 * the surplus and has no cap here. Both count when spending.
 */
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
    player.record.tiLi +=
        pointsRecovered(player.state<Recovery>().since, setting("recoverySeconds"), roomBelowCap(player));
}

const Registration staminaHandlers{recover};

}  // namespace

int pointsRecovered(std::int64_t& since, int interval, int room) {
    const std::int64_t now = base::Clock::now();
    // With since 1000, interval 300 and now 1700, this gives 2 points and moves since to 1600,
    // keeping the spare 100 seconds. When the room is filled, since becomes now, so no time is
    // saved up while full. A clock set back gives 0 points.
    const auto points = std::clamp<std::int64_t>((now - since) / interval, 0, room);
    since = points == room ? now : std::min(now, since + points * interval);
    return static_cast<int>(points);
}

int staminaOf(const Account& account) {
    return account.record.tiLi + account.record.buyTiLi;
}

void gainStamina(Account& account, int amount) {
    // With a cap of 100 and tiLi at 90, a gain of 30 puts 10 here and 20 in buyTiLi.
    const int belowCap = std::min(amount, roomBelowCap(account));
    account.record.tiLi += belowCap;
    account.record.buyTiLi += amount - belowCap;
}

void spendStamina(Account& account, int amount) {
    // A negative amount would add stamina.
    refuseUnless(amount >= 0);
    refuseUnless(staminaOf(account) >= amount, "体力不足");
    // Recovering stamina goes first, which makes room for more to come back.
    const int recovered = std::min(amount, account.record.tiLi);
    account.record.tiLi -= recovered;
    account.record.buyTiLi -= amount - recovered;
}

}  // namespace salient::server
