/*
 * Picks the currency of a growth step and writes amounts held against amounts needed.
 */
#include "client/Layer/Troop/GrowthPrice.h"

#include <fmt/format.h>

#include "client/Global/PlayerInfo.h"
#include "client/Widget/Colors.h"
#include "common/Data/Tool.h"

namespace salient {

GrowthPrice GrowthPrice::of(const Row& row) {
    const int money = row.integer("money");
    // Coins win when a row names both prices. A row with neither gives a diamond price of 0.
    if (money != 0) return {"icon/jibi_xiao.png", PlayerInfo::state.player.money, money};
    return {"icon/zuanshi_xiao.png", PlayerInfo::state.player.gold, row.integer("gold")};
}

void showHeld(engine::Label& label, int held, int needed) {
    label.setText(fmt::format("{}/{}", Tool::numberFormat(held), Tool::numberFormat(needed)));
    label.setTextColor(held < needed ? COLOR_RED : COLOR_WHITE);
}

void showHeld(engine::Label& heldLabel, engine::Label& neededLabel, int held, int needed) {
    heldLabel.setText(Tool::numberFormat(held));
    heldLabel.setTextColor(held < needed ? COLOR_RED : COLOR_WHITE);
    neededLabel.setText("/" + Tool::numberFormat(needed));
    // Placed only after the held amount is written, because its text width decides where this
    // label begins.
    neededLabel.setPosition(heldLabel.x() + heldLabel.textSize().width, heldLabel.y());
}

}  // namespace salient
