/*
 * Shows a card for one template, with its name and a list of ways to obtain it. run puts the
 * window into a popup host, and the close button reaches that host through the window's ancestors.
 * The constructor loads the card first, because the name, the ownership line and the ways depend
 * on the data the card found.
 */
#include "client/Widget/Popup/JumpWindow.h"

#include "client/Global/Troops.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/List/WayList.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/csh.h"
#include "engine/UI/Button.h"

namespace salient {

namespace {

constexpr int kGoodsCardTag = 100;
constexpr ListOptions kList{.size = {360, 180}, .pos = {10, 15}, .spacing = 60};

// Looked up with at(), which throws for a missing key, so a new TemplateUse value needs an entry
// here.
const std::map<TemplateUse, std::string> kOwnership{
    {TemplateUse::InFormation, "此单位已经上阵了"},
    {TemplateUse::Owned, "你已拥有此单位，赶紧上阵吧"},
    {TemplateUse::NotOwned, "你还没有获得此单位"},
};

}  // namespace

JumpWindow* JumpWindow::run(Constant::TYPETAB type, int tempID) {
    auto window = std::make_unique<JumpWindow>(type, tempID);
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    return host->setCurrentBg(std::move(window));
}

JumpWindow::JumpWindow(Constant::TYPETAB type, int tempID) {
    add(csh::createNormal("res/ncsui/function_jump.json"));
    find<ui::Button>("btn_close")->onTap([this] { CoverLayerManager::close(this); });

    Node* frame = find("bg_card");
    auto* card = frame->add(std::make_unique<CardManager>(GOODSCARD_TYPE), {}, kGoodsCardTag);
    card->setPosition(frame->size().center());
    card->showClickTips();
    card->resetData(type, tempID, 0);
    card->hideNum();
    // Without data there is no name or row to read, so the labels keep what the layout gave them.
    if (!card->data()) return;

    auto* name = find<engine::Label>("lab_name");
    name->setText(card->data()->name);
    if (type == Constant::TYPETAB::SOLDIER) {
        showOwnership(tempID);
    } else {
        // Other types have no ownership line, so the name moves to the middle of the card's frame:
        // a frame at y 100 that is 80 high puts it at 140.
        name->setY(frame->y() + frame->height() / 2);
    }
    if (card->data()->row->has("getWay")) showWays(*card->data()->row);
}

void JumpWindow::showOwnership(int tempID) {
    find<engine::Label>("lab_des")->setText(kOwnership.at(Tool::getTempIdInFormation(tempID)));
}

void JumpWindow::showWays(const Row& row) {
    auto* list =
        find("img_list_bg")->emplace<WayList>(kList, JumpRouter::orderData(row.text("getWay"), row.text("getWayID")));
    // The note for no ways depends on the entries the list really holds, not on the text of the
    // row.
    find("lab_none")->setVisible(list->getCount() == 0);
}

}  // namespace salient
