/*
 * Lists the ways to get an item, read from its `getWay` and `getWayID` columns and turned into
 * entries by JumpRouter. The constructor sets up the list and the back button; update() then swaps
 * the content for that of another item.
 */
#include "client/Layer/Equipment/EquipmentRight2.h"

#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

void fillWay(Cell& cell, const GetWay& way) {
    cell.find<engine::Label>("lab_des")->setText(way.des);
    auto* go = cell.find<ui::Button>("btn_go");
    go->setVisible(way.target && way.target->type == GetWay::kStage);
    // Past this point the way has a target and it is a stage; other ways show their text alone.
    if (!go->isVisible()) return;
    go->onTap([stage = way.target->id] { JumpRouter::jumpToStage(stage, JumpCaller::GetWayWindow); });
}

}  // namespace

EquipmentRight2::EquipmentRight2(std::function<void()> onBack)
    : root_(add(csh::createNormal("res/ccsui/EquipGet_right2.json"))) {
    root_->find<ui::Button>("btn_back")->onTap(std::move(onBack));
    Node* area = root_->find("panel");
    list_ = area->emplace<ListView1<GetWay>>(
        ListOptions{.size = area->size(), .spacing = 52, .closeDrawRunner = true, .closeBorder = true});
    list_->setAdapter({.build = cellLayout("res/ccsui/GetItem.json"), .fill = fillWay});
}

void EquipmentRight2::update(int tempID, bool canGoBack) {
    const Row* item = DataManager::getGoodsData(tempID);
    // An unknown item gives an empty list, which clears the ways of the one before.
    list_->setArray(item ? JumpRouter::orderData(item->text("getWay"), item->text("getWayID")) : std::vector<GetWay>{});
    root_->find("btn_back")->setVisible(canGoBack);
}

}  // namespace salient
