/*
 * Sells the goods of one shop type from the local store table. `createView` groups the table's
 * rows into columns of two for a horizontal list. `buildColumn` makes the widgets of a cell and
 * `fillColumn` writes goods into them, so the tags and names set in the first are what the second
 * looks up. A tap goes straight to `sendBuy`, which handles no reply itself; the renown on display
 * is read from `PlayerInfo`.
 */
#include "client/Layer/Arena/PrestigeShopLayer.h"

#include "client/Com/Routes/Arena.h"
#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Older/GoodsCard.h"
#include "client/Widget/Taps.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Mall.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr Color kShopVeil{0, 0, 0, 200};
constexpr int kRenownShop = 7;

constexpr Size kGoodsListSize{740, 330};
constexpr float kColumnWidth = 140;
constexpr int kGoodsPerColumn = 2;
constexpr float kGoodsHeight = kGoodsListSize.height / kGoodsPerColumn;
constexpr Vec2 kGoodsCardPlace{66, 100};
constexpr float kGoodsGrowSeconds = 0.3f;

using Column = std::vector<const Row*>;

void sendBuy(const Row& goods) {
    NetworkManager::sendPack(ShopBuyItemRequest{.shopID = goods.integer("shopId"), .number = 1});
}

void buildColumn(Cell& cell) {
    for (int i = 0; i < kGoodsPerColumn; ++i) {
        // The index is also the child's tag, by which `fillColumn` finds it. The first stands at
        // height 247.5 and the second at 82.5, so the first is on top.
        Node* goods = cell.add(csh::createNormal("res/ccsui/PaiWeiBuyBtn.json"), 0, i);
        goods->setPosition(kColumnWidth / 2, kGoodsListSize.height - (static_cast<float>(i) + 0.5f) * kGoodsHeight);
        auto* card = goods->find("Button_1")->emplace<GoodsCard>(GoodsCardDesc{.pos = kGoodsCardPlace});
        card->setName("card");
        // The card lies on the button, so it must not take the touches meant for buying.
        card->bigBack()->setTouchEnabled(false);
    }
}

void fillColumn(Cell& cell, const Column& column) {
    for (int i = 0; i < kGoodsPerColumn; ++i) {
        Node* goods = cell.child(i);
        goods->setVisible(i < std::ssize(column));
        // An odd number of goods leaves the last column with one, and `column[1]` would then lie
        // outside it.
        if (!goods->isVisible()) continue;
        const Row& row = *column[i];
        goods->find<GoodsCard>("card")->resetData(row.integer("tempID"));
        goods->find<engine::Label>("Label_4")->setText(row.text("primePrice"));
        // The reference is to the row in the data table, not to the column, so it depends on that
        // table staying loaded.
        setTap(
            goods->find<ui::Button>("Button_1"), [&row] { sendBuy(row); }, kQuickBounce);
    }
}

}  // namespace

void Routes::openPrestigeShop() {
    runningScene().add(std::make_unique<PrestigeShopLayer>(), OverlayZ::kDetail);
}

PrestigeShopLayer::PrestigeShopLayer()
    : Veil(kShopVeil), root_(add(csh::create("res/ccsui/PaiWeiShop.json"))->child(csh::kRootTag)) {
    root_->find<ui::Button>("Button_2_0")->onTap([this] {
        stopAllActions();
        removeFromParent();
    });
    createView();
    PlayerInfo::keepShown(this, [this] {
        root_->find<engine::Label>("Label_11")->setText(std::to_string(PlayerInfo::state.player.renown));
    });
}

void PrestigeShopLayer::createView() {
    std::vector<Column> columns;
    for (const Row* row : DataManager::getDataInsertTable("Store", "shopType", kRenownShop)) {
        // A new column starts when there is none or the last is full, so five goods make columns
        // of 2, 2 and 1. The test for empty must come first, as `back()` needs an element.
        if (columns.empty() || columns.back().size() == kGoodsPerColumn) columns.emplace_back();
        columns.back().push_back(row);
    }
    Node* holder = root_->find("goods");
    auto* list = holder->emplace<ListView1<Column>>(ListOptions{.size = kGoodsListSize,
                                                                .pos = -kGoodsListSize.center(),
                                                                .spacing = kColumnWidth,
                                                                .direction = ui::Direction::Horizontal,
                                                                .closeDrawRunner = true,
                                                                .closeBorder = true});
    list->setAdapter({.array = std::move(columns), .build = buildColumn, .fill = fillColumn});
    holder->setScale(0);
    holder->run(act::scaleTo(kGoodsGrowSeconds, 1));
}

}  // namespace salient
