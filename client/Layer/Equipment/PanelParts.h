#pragma once

#include <string>

#include "common/Protocol/Goods.h"
#include "engine/UI/Button.h"

// What the sides of the equipment popup share.
namespace salient::EquipmentPanel {

/// Shows the card of a piece in `frame`, in place of the one before.
void showCard(engine::Node& frame, const GoodsSnap& piece);

/// Shows a row of an attribute: its name, its value and what it gains, if anything.
void fillRow(engine::Node& row, std::string name, std::string value, std::string gain);

/// Lights a button and lets it take touches, or greys it.
void setUsable(engine::ui::Button& button, bool usable);

}  // namespace salient::EquipmentPanel
