/*
 * Offers to sell in one go the bag items that the `quickSell` table lists. getData() counts them,
 * sets them in rows and adds up what they bring. offer() uses it to decide whether to open the
 * window at all, and the window calls it again to follow the player's data. The request for the
 * sale names no items.
 */
#include "client/Layer/Equipment/QuickSale.h"

#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr std::size_t kTrophiesPerRow = 5;
constexpr float kTrophyPitch = 100;

using TrophyRow = std::vector<QuickSale::Trophy>;

void buildTrophies(Cell& cell) {
    for (std::size_t column = 0; column < kTrophiesPerRow; ++column) {
        auto* card = cell.add(std::make_unique<CardManager>(GOODSCARD_TYPE), {}, static_cast<int>(column));
        // Half a pitch puts each card in the middle of its column: the five stand at 50, 150, 250,
        // 350 and 450.
        card->setPosition({kTrophyPitch * (static_cast<float>(column) + 0.5f), cell.height() / 2});
        card->showClickTips();
    }
}

void fillTrophies(Cell& cell, const TrophyRow& row) {
    for (std::size_t column = 0; column < kTrophiesPerRow; ++column) {
        auto* card = cell.child<CardManager>(static_cast<int>(column));
        // The size is tested first because the last row may be short. An item of which none is
        // held keeps its column, with the card hidden.
        card->setVisible(column < row.size() && row[column].count > 0);
        if (card->isVisible()) card->resetData(Constant::TYPETAB::GOODS, row[column].tempID, row[column].count);
    }
}

}  // namespace

void QuickSale::offer() {
    if (getData().num == 0) return;
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    host->setCurrentBg(std::make_unique<QuickSale>());
}

QuickSale::Offer QuickSale::getData() {
    Offer offer;
    for (const Row* row : DataManager::getTempData("quickSell")) {
        const int tempID = row->integer("quickSellGoods");
        const int count = PlayerInfo::getBagItemCountByID(tempID);
        // A new row starts when there is none yet or the last one is full; seven entries give rows
        // of five and two.
        if (offer.rows.empty() || offer.rows.back().size() == kTrophiesPerRow) offer.rows.emplace_back();
        offer.rows.back().push_back({tempID, count});
        offer.num += count;
        // Widened before the multiplication: 30000 pieces at 100000 each make 3000000000, which is
        // more than a signed 32-bit number holds.
        offer.money += std::int64_t{count} * DataManager::getGoodsData(tempID)->integer("saleValue");
    }
    return offer;
}

QuickSale::QuickSale() {
    Node* root = add(csh::createNormal("res/ncsui/SallGoods.json"));
    setSize(root->size());
    root->find<ui::Button>("btn_close")->onTap([this] { CoverLayerManager::close(this); });
    root->find<ui::Button>("btn_confirm")->onTap([this] { sell(); });
    Node* area = root->find("list");
    auto* list = area->emplace<ListView1<TrophyRow>>(
        ListOptions{.size = area->size(), .spacing = 86, .closeDrawRunner = true, .closeBorder = true});
    list->setAdapter({.build = buildTrophies, .fill = fillTrophies});
    PlayerInfo::keepShown(this, [root, list] {
        const Offer offer = getData();
        root->find<engine::Label>("lab_money")->setText(std::to_string(offer.money));
        list->array() = offer.rows;
        list->updateModify();
    });
}

void QuickSale::sell() {
    const auto close = [this] { CoverLayerManager::close(this); };
    const auto answered = [close](const QuickSaleRequest::Reply& reply) {
        // A reply with another result does not close the window, so the player can try again.
        if (reply.result == 1) close();
    };
    NetworkManager::sendPack(this, QuickSaleRequest{}, answered, close);
}

}  // namespace salient
