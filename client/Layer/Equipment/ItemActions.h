#pragma once

#include <functional>

#include "client/Layer/Equipment/WarehouseItem.h"
#include "client/Widget/Popup/Sale2.h"

/// What both warehouses do with the item that the player has chosen.
namespace salient::ItemActions {

/// Lets the player choose who gets it. An item that is for nobody in particular is left to `atOnce`.
void use(const WarehouseItem& item, const std::function<void()>& atOnce);
/// Uses one of them, and shows what it has brought.
void useAtOnce(Owner screen, const GoodsSnap& item);

/// Nobody buys a thing without a price.
bool canSell(const WarehouseItem& item);
/// Asks how many to sell; the dialog's listener hears it.
Sale2* askHowMany(const WarehouseItem& item);

}  // namespace salient::ItemActions
