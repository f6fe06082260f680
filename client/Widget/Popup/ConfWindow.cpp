/*
 * Fills a loaded window layout and wires its three buttons, which all end in removeBg; callNo
 * hangs on that removal, so it follows a yes as well.
 */
#include "client/Widget/Popup/ConfWindow.h"

#include "engine/Text/Label.h"
#include "engine/UI/Layout.h"
#include "engine/UI/Widget.h"

namespace salient {

ConfWindow::ConfWindow(const Owner& owner, Desc desc) {
    setOutTouchEnabled(false);
    removeCallBack(owner, std::move(desc.callNo));
    const Node* window = setCurrentBg(ui::loadLayout("res/ncsui/WindowPanle.json", desc.size));
    window->find<engine::Label>("title")->setText(std::move(desc.title));
    if (desc.content) window->find("uiNode")->add(std::move(desc.content));

    for (const char* button : {"btn_close", "btn_no"}) window->find<ui::Widget>(button)->onTap([this] { removeBg(); });
    window->find<ui::Widget>("btn_yes")->onTap([this, yes = OwnedCallback{owner, std::move(desc.callYes)}] {
        // Runs before the removal, so the callback can still read the window's content.
        yes();
        removeBg();
    });
}

}  // namespace salient
