/*
 * Builds a notice from one or two copies of the same layout, each with its own icon and label. A
 * single cell stays where the layout puts it, while a pair is moved apart by addCell's lift. The
 * icon folder differs between the two forms.
 */
#include "client/Widget/Popup/OpenLockNode.h"

#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr float kHalfCellHeight = 60;

}  // namespace

OpenLockNode::OpenLockNode(const Cell& cell) {
    addCell(cell, "icon/", 0);
}

OpenLockNode::OpenLockNode(const Cell& first, const Cell& second) {
    addCell(first, "activityico/", -kHalfCellHeight);
    addCell(second, "activityico/", kHalfCellHeight);
}

void OpenLockNode::addCell(const Cell& cell, std::string_view iconFolder, float lift) {
    // Each cell loads its own copy, so moving one leaves the other alone. With bg_1 at y 200, a
    // pair ends up at 140 and 260.
    Node* panel = add(csh::create("res/ncsui/openLockLayer.json"))->find("bg_1");
    panel->setY(panel->y() + lift);
    panel->find<ui::Image>("bg_4")->setImage(fmt::format("{}{}", iconFolder, cell.sprite));
    panel->find<engine::Label>("Label")->setText(cell.label);
}

}  // namespace salient
