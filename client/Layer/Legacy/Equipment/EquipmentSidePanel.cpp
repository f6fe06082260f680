/*
 * Gives the side panels their own copy of the piece and a frame built from the layout each one
 * names, and ties a button's look to its touch.
 */
#include "client/Layer/Legacy/Equipment/EquipmentSidePanel.h"

#include "client/Widget/csh.h"

namespace salient {

EquipmentSidePanel::EquipmentSidePanel(std::string_view layout, Vec2 pos, const GoodsSnap& piece)
    : snap_(piece), view_(add(csh::createNormal(layout))) {
    view_->setPosition(pos);
}

void EquipmentSidePanel::setReacting(ui::Button& button, bool reacting, std::string_view image) {
    button.setTouchEnabled(reacting);
    button.setImage(reacting ? image : "tongyong/tongyong_button_grey_01.png");
}

}  // namespace salient
