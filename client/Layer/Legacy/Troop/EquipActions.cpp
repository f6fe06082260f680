/*
 * Offers two actions for a worn piece, and removes itself with either or with a touch outside its
 * panel. The button handlers keep their own copy of the piece, so the caller's record need not
 * last.
 */
#include "client/Layer/Legacy/Troop/EquipActions.h"

#include "client/Com/Routes/Equipment.h"
#include "client/Layer/Equipment/Piece.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Goods.h"

namespace salient {

EquipActions::EquipActions(const GoodsSnap& piece) {
    Node* panel = add(csh::createNormal("res/older_troop/actions.json"));
    panel->find<ui::Button>("btn_change")->onTap([=, this] {
        removeFromParent();
        Routes::openEquipment(piece);
    });
    panel->find<ui::Button>("btn_down")->onTap([=, this] {
        removeFromParent();
        NetworkManager::sendPack(requestAbout<TakeOffEquipRequest>(piece));
    });
    listenToTouches({.began = [=, this](const Touch& touch) {
        if (!panel->hitTest(touch.location)) removeFromParent();
        // Touches inside the panel get false as well, so this listener claims none.
        return false;
    }});
}

}  // namespace salient
