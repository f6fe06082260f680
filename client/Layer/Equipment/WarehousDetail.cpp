/*
 * Shows one warehouse item and starts what can be done with it. The constructor wires the buttons
 * once and shows those of its mode; resetData then stores a copy of the chosen item, on which the
 * button handlers work, and narrows the buttons to what suits its kind. Selling goes through
 * askHowMany and askAndSell, which put their questions before the request is sent.
 */
#include "client/Layer/Equipment/WarehousDetail.h"

#include "client/Com/Routes/Commander.h"
#include "client/Com/Routes/Equipment.h"
#include "client/Layer/Equipment/EquipFusion.h"
#include "client/Layer/Equipment/ItemActions.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/csh.h"
#include "common/Data/Occupation.h"
#include "common/Protocol/Goods.h"

namespace salient {
namespace {

// The next step is passed in as a function, so that questions can be chained: the OK of one may
// open another.
void confirm(Owner owner, std::string question, std::function<void()> then) {
    TipsWindow::create({.msg = std::move(question),
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = std::move(then),
                        .owner = std::move(owner)});
}

}  // namespace

WarehousDetail::WarehousDetail(Mode mode) : root_(add(csh::createNormal("res/ncsui/vwk_cangku_left.json"))) {
    setSize(root_->size());
    root_->setPosition(size().center());
    Node* place = root_->child("card");
    card_ = place->emplace<CardManager>(GOODSCARD_TYPE);
    card_->setPosition(place->size().center());

    const bool isWarehouse = mode == Mode::Warehouse;
    const auto wire = [this](const char* name, bool visible, void (WarehousDetail::*action)()) {
        auto* button = root_->child<ui::Button>(name);
        button->setVisible(visible);
        button->onTap([this, action] { (this->*action)(); });
    };
    // Looking, using and selling belong to the warehouse and composing to the other mode, so the
    // two sets are not on show together.
    wire("btn_look", isWarehouse, &WarehousDetail::look);
    wire("btn_use", isWarehouse, &WarehousDetail::use);
    wire("btn_sale", isWarehouse, &WarehousDetail::askHowMany);
    wire("btn_compose", !isWarehouse, &WarehousDetail::compose);
    root_->child("count")->setVisible(isWarehouse);
    root_->child("price")->setVisible(isWarehouse);
    // Without the count and price the name would stand alone above a gap, so it is set level with
    // the card.
    if (!isWarehouse) root_->child("lab_name")->setY(place->y());
}

void WarehousDetail::resetData(const WarehouseItem& item) {
    // Whoever uses up one kind finds the next one under his finger.
    if (item && item.snap.goodsTempID != item_.snap.goodsTempID) waitForReader(*this);
    // Stored before the early return, so an empty cell also replaces the item that the handlers
    // work on.
    item_ = item;
    setVisible(static_cast<bool>(item));
    // An empty cell may have no row, and the lines below read it.
    if (!item) return;
    const auto write = [this](const char* label, std::string text) {
        root_->find<engine::Label>(label)->setText(std::move(text));
    };
    card_->resetData(Constant::TYPETAB::GOODS, item.snap.goodsTempID, item.snap.goodsCount, CardSnap::of(item.snap));
    write("lab_name", item.row->text("name"));
    write("lab_des", item.row->text("description"));
    root_->find("badge")->setVisible(!item.tackOnID.empty());
    write("lab_wearer", item.tackOnID.empty() ? "" : item.tackOnID + "已装备");

    if (item.type == WarehouseItem::Kind::Unknown) {
        card_->hideNum();
        card_->hideLevel();
        // The return comes before the lines that fill in count and price and decide on the
        // warehouse buttons, so for this kind those stay as they were.
        return;
    }
    write("count", fmt::format("拥有 {} 件", item.snap.goodsCount));
    write("lab_price", item.row->text("saleValue"));
    // The price and the sale button go together: what can't be sold shows no price either.
    for (const char* part : {"price", "btn_sale"}) root_->child(part)->setVisible(ItemActions::canSell(item));
    // An item has one kind, so at most one of looking and using is offered.
    root_->child("btn_look")->setVisible(item.type == WarehouseItem::Kind::Equipment);
    root_->child("btn_use")->setVisible(item.type == WarehouseItem::Kind::Usable);
}

void WarehousDetail::look() {
    const GoodsSnap& piece = item_.snap;
    // A commander's piece is shown from its template, level and experience; a troop's piece opens
    // in the equipment view with changing and taking off switched off.
    if (Occupation{item_.row->integer("occupationLimit")} == Occupation::Commander) {
        Routes::showCommanderEquipment(piece.goodsTempID, piece.level, piece.equipExp);
    } else {
        Routes::openEquipment(piece, {.canChange = false, .canTakeOff = false});
    }
}

void WarehousDetail::use() {
    ItemActions::use(item_, [this] { ItemActions::useAtOnce(this, item_.snap); });
}

void WarehousDetail::askHowMany() {
    // By then another item may be chosen.
    ItemActions::askHowMany(item_)->setConfrimListener([self = Ref(this), item = item_](int count) {
        if (self) self->askAndSell(item, count);
    });
}

void WarehousDetail::askAndSell(const WarehouseItem& item, int count) {
    // The request is filled in by value at once, since the questions may be answered after the
    // item reference has ended.
    const auto sell = [request = SaleGoodsRequest{.slotNum = item.snap.slotNum,
                                                  .goodsTempID = item.snap.goodsTempID,
                                                  .saleCount = count,
                                                  .soldierID = item.snap.soldierID,
                                                  .leaderID = item.snap.leaderID,
                                                  .locationType = item.snap.locationType}] {
        NetworkManager::sendPack(request);
    };
    // Items whose isRare isn't 1 are sold without a question. A rare one from the bag asks once,
    // about its value; a rare one that is worn asks first about the wearer and, after that OK,
    // about the value.
    if (item.row->integer("isRare") != 1) return sell();
    const auto askAboutValue = [this, sell] { confirm(this, "该物品比较贵重，是否确认出售？", sell); };
    if (item.tackOnID.empty()) return askAboutValue();
    confirm(this, "该装备穿戴在部队身上，是否直接出售？", askAboutValue);
}

void WarehousDetail::compose() {
    EquipFusion::open(item_.snap.goodsTempID);
}

}  // namespace salient
