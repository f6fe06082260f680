/*
 * Puts an `EquipGet` for the item into the middle of a `CoomonInfo` popup on the running scene,
 * handing over the filling before it asks for the showing.
 */
#include "client/Layer/Equipment/EquipFusion.h"

#include "client/Layer/Equipment/EquipGet.h"
#include "client/Widget/Popup/CoomonInfo.h"

namespace salient {

void EquipFusion::open(int tempID) {
    auto* popup = runningScene().emplace<CoomonInfo>();
    popup->setInfoUI_1([tempID](Node& area, engine::Label& title) {
        title.setText("装备合成");
        area.emplace<EquipGet>(tempID)->setPosition(area.size().center());
        return nullptr;
    });
    popup->infoShowOnly();
}

}  // namespace salient
