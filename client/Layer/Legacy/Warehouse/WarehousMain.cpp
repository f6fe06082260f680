/*
 * Shows the bag as cards on the pager's pages and acts on the one that is selected. A tap on a tab
 * goes to the pager, which calls back into `fillPage`; that builds the page's cards if need be,
 * writes their items into `places_` and ends by selecting a card, which redraws the detail side.
 * Selling, looking and using all read the item at `currentCardTag_`, so `places_` has to be
 * current before a selection is drawn. A bag update fills the pages again and keeps the tab and
 * the selection.
 */
#include "client/Layer/Legacy/Warehouse/WarehousMain.h"

#include "client/Com/Routes/LegacyTroop.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Equipment/ItemActions.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Older/OlderPanel.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Goods.h"
#include "common/Rules/Terms.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

using Kind = WarehouseItem::Kind;

constexpr Color kWarehouseGround{36, 44, 28};
constexpr const char* kWarehouseTabs[] = {"btn_all", "btn_equip", "btn_prop", "btn_mart", "btn_other"};

constexpr int kCardsInRow = 5;
constexpr Vec2 kFirstCard{57, 186};
constexpr Vec2 kCardStep{113, -124};
constexpr int kMarkTag = 100;
constexpr int kSlotCoverTag = 1000;

MiniCardFill fillOf(const WarehouseItem& item) {
    return item ? MiniCardFill::ofItem(item.snap.goodsTempID, std::to_string(item.snap.goodsCount)) : MiniCardFill{};
}

}  // namespace

WarehousMain::WarehousMain() : ColorLayer(kWarehouseGround) {
    root_ = add(csh::create("res/ncsui/older_warehouse.json"));
    for (const char* tab : kWarehouseTabs) root_->find<ui::Button>(tab)->onTap([this, tab] { changBtnState(tab); });
    detail_ = root_->find("detail_card")->emplace<MiniCard>(MiniCardDesc{.closeTouchTips = true});
    root_->find<ui::Button>("btn_sale")->onTap([this] { sell(); });
    root_->find<ui::Button>("btn_look")->onTap([this] { look(); });

    Node* pages = root_->find("pages");
    pager_ = pages->emplace<PagerView1>(PagerView1::Options{.pageCount = kPages, .size = pages->size()});
    pager_->addViewListener([this](ui::Panel& page, int number, const auto& tab) { fillPage(page, number, tab); });
    // Last, because filling the first page needs the listener, and selecting its first card needs
    // `detail_` and the buttons.
    changBtnState(name_);
}

void WarehousMain::onEnter() {
    listeners_.onAny(
        this, [this] { refresh(); }, Constant::Event::NET_BAG_UPDATE);
}

void WarehousMain::onEnterTransitionFinish() {
    delay(0, [] { NetworkManager::sendPack(OpenBagRequest{}); });
}

// The pages

void WarehousMain::refresh() {
    pager_->update();
    // The selected card, which the player can still sell or use, may lie on a page that he has left.
    auto* page = place(currentCardTag_).card->ancestor<ui::Panel>();
    // The page's tag is its number, given by the pager. Passing no tab keeps the selection where
    // it is.
    fillPage(*page, page->tag(), {});
}

void WarehousMain::changBtnState(const std::string& tab) {
    for (const char* other : kWarehouseTabs) {
        root_->find<ui::Button>(other)->setImage(tab == other ? "budui/budui_button_down.png"
                                                              : "budui/budui_button_up.png");
    }
    // `name_` stays as it is here; `fillPage` changes it when the pager hands the tab over.
    pager_->update(tab);
}

void WarehousMain::fillPage(ui::Panel& page, int number, const std::optional<std::string>& tab) {
    // Page 3 holds the cards 21 to 30.
    const int firstTag = kCardsOnPage * (number - 1) + 1;
    // Cards are built the first time their page is filled and reused from then on, so
    // `place(tag).card` is empty for a page not yet filled.
    if (!place(firstTag).card) buildCards(page, number);
    // Rounds up: a bag of 25 gives (25 + 9) / 10 = 2 + 1 = 3 open pages, so the cover starts at
    // page 4 and a partly open page stays uncovered.
    coverPage(page, number > (PlayerInfo::state.player.bagSize + kCardsOnPage - 1) / kCardsOnPage);
    // Must precede `itemsOf`, which chooses by `name_`.
    if (tab) name_ = *tab;

    std::vector<WarehouseItem> items = itemsOf(number);
    // Pads with empty items, so that cards beyond the last item are cleared instead of keeping
    // what they showed before.
    items.resize(kCardsOnPage);
    for (int i = 0; i < kCardsOnPage; ++i) {
        Place& shown = place(firstTag + i);
        shown.item = items[i];
        shown.card->initDate(fillOf(shown.item));
    }
    // A new tab arrives with page 1, so card 1 exists by now. Otherwise the same card is selected
    // again, which brings the detail side up to date with its new item.
    changeGridBack(tab ? 1 : currentCardTag_);
}

void WarehousMain::buildCards(ui::Panel& page, int number) {
    for (int i = 0; i < kCardsOnPage; ++i) {
        const int tag = kCardsOnPage * (number - 1) + i + 1;
        // The seventh card, i = 6, falls in column 1 of row 1: x = 57 + 113 = 170 and y = 186 -
        // 124 = 62.
        const Vec2 at = kFirstCard + Vec2{static_cast<float>(i % kCardsInRow) * kCardStep.x,
                                          static_cast<float>(i / kCardsInRow) * kCardStep.y};
        auto* card = page.add(
            std::make_unique<MiniCard>(MiniCardDesc{.pos = at, .isBtn = true, .closeTouchTips = true}), 0, tag);
        card->onTap([this, tag] { changeGridBack(tag); });
        place(tag).card = card;
    }
}

void WarehousMain::coverPage(ui::Panel& page, bool isLocked) {
    if (!isLocked) return page.removeChild(kSlotCoverTag);
    // The page is filled many times, and one cover is enough.
    if (page.tryChild(kSlotCoverTag)) return;
    auto* cover = page.add(csh::createNormal("res/ncsui/older_warehouse_cover.json"), 1, kSlotCoverTag);
    cover->as<ui::Button>()->onTap([this] { askForSlots(); });
}

/// What a page shows in the present tab.
std::vector<WarehouseItem> WarehousMain::itemsOf(int page) const {
    std::vector<WarehouseItem> items;
    const int first = kCardsOnPage * (page - 1);
    if (name_ == "btn_all") {
        for (int slot = first; slot < first + kCardsOnPage; ++slot) {
            const auto held = PlayerInfo::getBagItemBySlot(slot);
            items.push_back(held ? WarehouseItem::held(*held->snap) : WarehouseItem{});
        }
        return items;
    }
    // "btn_prop" and "btn_other" share the special type here and are told apart below by the
    // item's kind.
    const Constant::GoodsType type = name_ == "btn_equip"  ? Constant::GoodsType::EQUIPMENT
                                     : name_ == "btn_mart" ? Constant::GoodsType::MATERIAL
                                                           : Constant::GoodsType::SPECIAL;
    const std::vector<BagGoodsSnap> held = PlayerInfo::getBagItemByType(type);
    // The page's range is cut before the kinds are sorted out: if 4 of the items 10 to 19 are
    // usable, page 2 of "btn_prop" shows 4 cards, and none move up from page 3.
    for (int i = first; i < std::min<int>(first + kCardsOnPage, std::ssize(held)); ++i) {
        const WarehouseItem item = WarehouseItem::held(*held[i].snap);
        // The two tabs of special items close the gaps, each page for itself.
        const bool isWanted =
            type != Constant::GoodsType::SPECIAL || item.type == (name_ == "btn_prop" ? Kind::Usable : Kind::Other);
        if (isWanted) items.push_back(item);
    }
    return items;
}

// The selected card

void WarehousMain::changeGridBack(int cardTag) {
    // The mark goes before the tag changes, while the old card can still be found. It also keeps a
    // card that is selected again from getting a second mark.
    place(currentCardTag_).card->removeChild(kMarkTag);
    currentCardTag_ = cardTag;
    MiniCard* card = place(cardTag).card.get();
    card->add(Sprite::create({.img = "cangku/cangku_xuanzhong.png", .pos = card->size().center()}), -1, kMarkTag);
    updateRight();
}

void WarehousMain::updateRight() {
    const WarehouseItem& item = place(currentCardTag_).item;
    root_->find("detail")->setVisible(static_cast<bool>(item));
    // An empty card just hides the detail side; its old contents stay in place unseen.
    if (!item) return;
    detail_->initDate(fillOf(item));
    root_->find<engine::Label>("lab_des")->setText(item.row->text("description"));
    auto* look = root_->find<ui::Button>("btn_look");
    look->setVisible(item.type == Kind::Equipment || item.type == Kind::Usable);
    look->setText(item.type == Kind::Equipment ? "查看" : "使用");
    root_->find("btn_sale")->setVisible(ItemActions::canSell(item));
}

void WarehousMain::sell() {
    const WarehouseItem& item = place(currentCardTag_).item;
    // The snapshot is copied because `item` refers into `places_`, which a bag update may
    // overwrite while the player is choosing a count.
    ItemActions::askHowMany(item)->setConfrimListener([snap = item.snap](int count) {
        NetworkManager::sendPack(
            SaleGoodsRequest{.slotNum = snap.slotNum, .goodsTempID = snap.goodsTempID, .saleCount = count});
    });
}

void WarehousMain::look() {
    const WarehouseItem& item = place(currentCardTag_).item;
    // One button serves both kinds; its caption was set to match in `updateRight`.
    if (item.type != Kind::Equipment) return use();
    OlderPanel::openInWindow(Routes::olderEquipmentPopup(VisibleRect::center(), item.snap));
}

void WarehousMain::use() {
    const WarehouseItem& item = place(currentCardTag_).item;
    ItemActions::use(item, [this, &item] {
        // The OK callback holds its own copy of the snapshot, so a refill while the question is
        // open does not change which item is used.
        TipsWindow::create({.msg = "确定使用？",
                            .style = TipsWindow::Style::OkCancel,
                            .callBackOk = [this, snap = item.snap] { ItemActions::useAtOnce(this, snap); },
                            .owner = this});
    });
}

// More slots

void WarehousMain::askForSlots() {
    TipsWindow::create(
        {.msg = fmt::format("将消耗{}钻石开启{}格，是否确定？", Terms::kBagPlacesPrice, Terms::kBagPlacesAtOnce),
         .style = TipsWindow::Style::OkCancel,
         .callBackOk = [this] { openSlots(); },
         .owner = this});
}

void WarehousMain::openSlots() {
    NetworkManager::sendPack(this, ActiveSlotNumRequest{.slotCount = Terms::kBagPlacesAtOnce},
                             [this](const ActiveSlotNumRequest::Reply& reply) {
                                 if (reply.refused) return;
                                 // The new size must be noted before the pages are filled, since
                                 // `fillPage` works out from it which covers to remove.
                                 PlayerInfo::noteBagSize(reply.activeSlotNumArr);
                                 pager_->update();
                             });
}

}  // namespace salient
