#pragma once

#include "client/Com/Engine.h"

namespace salient::Routes {

enum class ShopPage { ArmsDealer = 1, BlackMarket = 2 };

/// Puts the shop on the running scene, among its popups.
void openShop(ShopPage page);
/// The card draws.
std::unique_ptr<Scene> depotScene();
/// Shows the popup that sells coins for diamonds.
void openCoinPurchase();

}  // namespace salient::Routes
