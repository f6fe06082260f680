/*
 * Builds the window from its layout, centres it, makes it the panel's view and wires nothing but
 * the close button.
 */
#include "client/Layer/Legacy/Troop/Inheritance.h"

#include "client/Widget/Geometry.h"
#include "client/Widget/csh.h"
#include "engine/UI/Button.h"

namespace salient {

Inheritance::Inheritance() {
    Node* panel = add(csh::createNormal("res/older_troop/inheritance.json"));
    panel->setPosition(VisibleRect::center());
    setView(*panel);
    panel->find<ui::Button>("btn_close")->onTap([this] { close(); });
}

}  // namespace salient
