#pragma once

#include "common/Protocol/Vip.h"
#include "server/Game/Player.h"

namespace salient::server {

/// How often the player has made each repeatable purchase today.
struct Purchases {
    static constexpr std::string_view kKey = "purchases";
    int coins = 0;
    int arenaAttempts = 0;
    int stamina = 0;
    int livePoints = 0;
    FIELDS(coins, arenaAttempts, stamina, livePoints)
};

/// The player asks for one of the functions of `VipFunRequest`. The feature that sells it charges him, does it and sets
/// `served`; the request is refused if nobody has.
struct VipFunctionWanted {
    VipFunction function;
    int number;
    bool& served;
};

/// The diamonds for the purchase after `count` earlier ones, by a column of `BuyNumberCost`. Refuses when the table
/// ends before it.
int priceOfNext(int count, std::string_view priceColumn);
/// Takes them, and counts the purchase.
void payForNext(Account& account, int& count, std::string_view priceColumn);

/// What the player's VIP level allows: a column of `VipTemp`.
int vipAllowance(const Account& account, std::string_view column);

}  // namespace salient::server
