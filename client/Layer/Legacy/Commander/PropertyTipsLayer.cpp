/*
 * Shows a fixed help layout in the middle of the visible screen, hands it to the base panel as its
 * view, and closes on its button.
 */
#include "client/Layer/Legacy/Commander/PropertyTipsLayer.h"

#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"
#include "engine/UI/Button.h"

namespace salient {

PropertyTipsLayer::PropertyTipsLayer() {
    Node* panel = add(csh::createNormal("res/ccsui/propertyTipsLayer.json"));
    panel->setPosition(VisibleRect::center());
    setView(*panel);
    panel->find<ui::Button>("btn_close")->onTap([this] { close(); });
}

}  // namespace salient
