/*
 * Asks whether a piece that belongs to a named commander may really be used. Yes runs the callback
 * and closes the popup; the other two buttons only close it. open() ties the callback to its
 * owner, since the popup does not live inside the node that asked.
 */
#include "client/Layer/Commander/CommanderEquipTips.h"

#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {

void CommanderEquipTips::open(Owner owner, std::string commanderName, std::function<void()> onConfirm) {
    const OwnedCallback confirm{std::move(owner), std::move(onConfirm)};
    CoverLayerManager::create()->setCurrentBg(
        std::make_unique<CommanderEquipTips>(std::move(commanderName), [confirm] { confirm(); }));
}

CommanderEquipTips::CommanderEquipTips(std::string commanderName, std::function<void()> onConfirm) {
    const Node* panel = add(csh::createNormal("res/ncsui/addEquipTipsPanel.json"));
    setSize(panel->size());
    auto* name = panel->find<engine::Label>("label2");
    name->setText(std::move(commanderName));
    // The text after the name is moved to follow it, so this must come after setText(): with the
    // name at x 100 and 60 wide, it starts at 161.
    panel->find("label3")->setX(name->x() + name->width() + 1);
    for (const char* button : {"btn_close", "btn_no"}) {
        panel->find<ui::Button>(button)->onTap([this] { CoverLayerManager::close(this); });
    }
    panel->find<ui::Button>("btn_yes")->onTap([this, confirm = std::move(onConfirm)] {
        // The callback runs first, because closing may take this handler away with the popup.
        confirm();
        CoverLayerManager::close(this);
    });
}

}  // namespace salient
