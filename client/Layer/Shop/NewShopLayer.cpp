/*
 * Runs both the arms dealer's shop and the black market, which share their code and differ in a
 * table of looks, prices and hours. The panel is built hidden, and the first goods list from the
 * server starts the opening animation, whose `show` event reveals the controls. Later lists come
 * from a push, a resync, a new day or a paid refresh, and go through `analyzeItemData` into
 * columns of two offers. A purchase marks its offer as sold locally. Closing plays the animation
 * backwards and removes the layer after a delay.
 */
#include "client/Layer/Shop/NewShopLayer.h"

#include <algorithm>

#include "base/Clock.h"
#include "client/Com/CacheManager.h"
#include "client/Com/SoundEffects.h"
#include "client/Global/Troops.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "common/Data/Codes.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Mall.h"
#include "common/Rules/Terms.h"

namespace salient {
namespace {

using Routes::ShopPage;

constexpr const char* kShopSheet = "res/package/shangdian_1.plist";

// All that differs between the two shops. `columnWidth` is the list's spacing, and `refreshPrice`
// names the column of `BuyNumberCost` to read. `renewalHours` must be ascending and not empty, as
// `updateRefreshTime` searches it and takes its first entry.
struct Look {
    const char* title;
    const char* skeleton;
    const char* background;
    const char* plate;
    const char* cardGround;
    float columnWidth;
    const char* refreshPrice;
    std::span<const int> renewalHours;
};
constexpr Look kDealer{"军火贩",
                       "res/ui_animation/shop.json",
                       "shangdian/junhuofan_di.png",
                       "frame/banzi_02.png",
                       "shangdian/junhuofan_kapaidi.png",
                       233,
                       "shopResetCost",
                       Terms::kDealerHours};
constexpr Look kMarket{"黑市商店",
                       "res/ui_animation/shop2.json",
                       "shangdian/heishi_di.png",
                       "frame/banzi.png",
                       "shangdian/heishi_kapaidi.png",
                       155,
                       "blackMarketResetCost",
                       Terms::kBlackMarketHours};

// Any page other than the arms dealer gets the black market's look.
const Look& lookOf(ShopPage shop) {
    return shop == ShopPage::ArmsDealer ? kDealer : kMarket;
}

constexpr Size kListSize{625, 410};
constexpr Vec2 kListPlace{10, 54};
constexpr float kRowHeight = 202;

constexpr Vec2 kRefreshTimePlace{24, 30};
constexpr float kRefreshTimeSize = 15;
constexpr Color kRefreshTimeColor = Color::rgb(0xf2cd45);

constexpr float kHideSeconds = 0.35f;
constexpr float kCloseSeconds = 1;

/// Fragments of a troop that has risen to the highest rank raise it no more.
bool isSpare(const Award& award) {
    // Just troop fragments are checked. For other goods, or when no card of the troop is found,
    // the result is false and no warning appears.
    const SoldierSnap* card = award.type == Constant::TYPETAB::SUIPIAN ? Tool::cardOfTroop(award.id) : nullptr;
    return card && card->star >= Constant::kMaxStar;
}

}  // namespace

void Routes::openShop(ShopPage page) {
    runningScene().add(std::make_unique<NewShopLayer>(page), OverlayZ::kPopup);
}

NewShopLayer::NewShopLayer(ShopPage shopType) : shopType_(shopType) {
    CacheManager::addSpriteFrames(kShopSheet);
    buildPanel();
    getItemDataFromServer();
}

void NewShopLayer::buildPanel() {
    const Look& look = lookOf(shopType_);
    // The skeleton is the root of the whole shop: the panel is its child, so hiding it here hides
    // the background, the goods and the buttons together until `open`.
    dropAnimation_ = emplace<SkeletonPlayer>(look.skeleton);
    dropAnimation_->setVisible(false);
    UIScale::place(dropAnimation_.get());
    bg_ = dropAnimation_->add(csh::createNormal("res/ncsui/newShopBg.json"))->find("bg");
    bg_->as<ui::Image>()->setImage(look.background);

    auto* plate = bg_->child<ui::Image>("titleBg");
    plate->setImage(look.plate);
    plate->find<engine::BitmapLabel>("title")->setText(look.title);

    // The three labels form one line: the caption, the hour and its unit. They get their texts and
    // positions in `updateRefreshTime`.
    for (Ref<engine::Label>& label : refreshTime_) {
        label = bg_->add(
            Label::create({.fontSize = kRefreshTimeSize, .color = kRefreshTimeColor, .ap = AnchorPoint::LeftMid}));
    }
    updateRefreshTime();

    itemView_ = bg_->emplace<ListView1<Pair>>(ListOptions{.size = kListSize,
                                                          .pos = kListPlace,
                                                          .spacing = look.columnWidth,
                                                          .direction = ui::Direction::Horizontal,
                                                          .closeDrawRunner = true,
                                                          .closeBorder = true});
    itemView_->setTouchEnableds(false);
    // A column is built once and refilled later. Its two slots are added with their row number, by
    // which `updateData` finds them again, and the card must be the first child of its node, where
    // `updateSlot` looks for it. Row 0 sits at height 0 and row 1 at 202.
    const auto build = [](Cell& column) {
        for (int row = 0; row < 2; ++row) {
            Node* slot = column.add(csh::createNormal("res/ncsui/shopItemCell.json"), 0, row);
            slot->setPosition(0, static_cast<float>(row) * kRowHeight);
            auto* card = slot->find("card")->emplace<CardManager>(MINICARD_TYPE);
            card->hideClick();
            card->showClickTips();
        }
    };
    itemView_->setAdapter(
        {.build = build, .fill = [this](Cell& column, const Pair& pair) { updateData(column, pair); }});

    bg_->child<ui::Button>("clostBtn")->onTap([this] { close(); });
    bg_->child<ui::Button>("refreshBtn")->onTap([this] { askToRefresh(); });
    showControls(false);
}

void NewShopLayer::onEnter() {
    // Registered on entering and cleared on leaving, so entering again does not double the
    // handlers. Both shops get the same kind of push, and the type tells which one is meant.
    listeners_.add(NetworkManager::addPushListener<MallRefreshNotify>(this, [this](const MallRefreshNotify& push) {
        if (push.type != static_cast<int>(shopType_)) return;
        itemView_->setArray(analyzeItemData(push.mallIDs, push.mallIDStr));
        updateRefreshTime();
    }));
    // After a resync or at the start of a day the goods, their sold marks and the refresh price
    // may all be out of date, so the whole list is asked for.
    listeners_.onAny(
        this, [this] { getItemDataFromServer(); }, Constant::Event::NET_RESYNCED, Constant::Event::NET_DAY_BEGAN);
}

void NewShopLayer::onExit() {
    listeners_.clear();
    CacheManager::removeSpriteFramesFromFile(kShopSheet);
}

void NewShopLayer::getItemDataFromServer() {
    const auto onReply = [this](const MallListReply& reply) {
        // Without goods there would be nothing to close the shop with.
        if (reply.refused) return removeFromParent();
        setNextCost(reply.nextCost);
        itemView_->array() = analyzeItemData(reply.mallIDs, reply.mallIDStr);
        itemView_->updateModify();
        updateRefreshTime();
        // The opening belongs to the first list. Later answers find the skeleton visible and
        // change the goods without playing it again.
        if (!dropAnimation_->isVisible()) open();
    };
    // The last argument handles a request that fails altogether, and removes the layer like a
    // refusal does. It holds a `Ref` because the layer may already be gone by then.
    NetworkManager::sendPack(this, MallListRequest{.type = static_cast<int>(shopType_)}, Wait::AtOnce, onReply,
                             [self = Ref(this)] {
                                 if (self) self->removeFromParent();
                             });
}

void NewShopLayer::open() {
    dropAnimation_->setVisible(true);
    // The handler is in place before the animation starts, so its event cannot be missed. The
    // opening plays once and the idle animation follows in a loop.
    dropAnimation_->addEventHandler("show", [this] { showControls(true); });
    dropAnimation_->setAnimation("01");
    dropAnimation_->addAnimation("02", true);
}

void NewShopLayer::showControls(bool show) {
    for (const char* name : {"clostBtn", "refreshBtn"}) bg_->child(name)->setVisible(show);
    for (const Ref<engine::Label>& label : refreshTime_) label->setVisible(show);
    itemView_->setVisible(show);
}

std::vector<NewShopLayer::Pair> NewShopLayer::analyzeItemData(const std::vector<int>& mallIDs,
                                                              const std::vector<int>& soldOut) const {
    std::vector<Pair> pairs;
    // Counts the offers that were kept, not the ids that came. With ids a, x, b and x unknown to
    // the table, a and b still share a column. Five known offers give three columns, the last with
    // an empty second slot.
    std::size_t count = 0;
    for (const int mallID : mallIDs) {
        const Row* row = DataManager::getDataItem("MallTemp", "maillID", mallID);
        if (!row) continue;  // Another server may have offers that these resources lack.
        Goods goods{.mallID = mallID,
                    .award = Tool::splitGoods1(row->text("goods")),
                    .sellType = row->integer("sellType"),
                    .price = row->integer("price"),
                    .name = row->text("name"),
                    .isSellOver = std::ranges::count(soldOut, mallID) > 0};
        using enum Constant::TYPETAB;
        // Both of these types are sold as fragments, and the table's name does not say so. The
        // suffix also shows up in the purchase dialog, which uses the same name.
        if (goods.award.type == ZHIHUIGUAN || goods.award.type == SUIPIAN) goods.name += CardLookup::kFragmentSuffix;
        if (count % 2 == 0) pairs.emplace_back();
        pairs.back()[count++ % 2] = std::move(goods);
    }
    return pairs;
}

// `refreshes` is the number already made, so after two of them the row of number 3 is read. The
// same row holds a price for each shop in its own column.
void NewShopLayer::setNextCost(int refreshes) {
    // Beyond the table's end the last price holds.
    const Row* next = DataManager::getDataItem("BuyNumberCost", "number", refreshes + 1);
    if (!next) next = DataManager::getTempData("BuyNumberCost").back();
    nextCost_ = next->integer(lookOf(shopType_).refreshPrice);
}

void NewShopLayer::updateRefreshTime() {
    const int hour = base::Clock::toLocal(base::Clock::now()).hour;
    const std::span<const int> hours = lookOf(shopType_).renewalHours;
    // Finds the first hour later than the current one. Assuming hours 9, 12 and 18, at 12:30 the
    // next is 18, since 12 itself no longer counts; from 18 on there is none left, and the line
    // names tomorrow's 9.
    const auto next = std::ranges::upper_bound(hours, hour);
    const bool isToday = next != hours.end();
    const std::string texts[] = {isToday ? "下次自动更新时间今日:" : "下次自动更新时间明日:",
                                 std::to_string(isToday ? *next : hours.front()), "时"};
    // Each label starts where the one before it ends. The text must be set before the width is
    // read, or the next label would be placed by the old text.
    Vec2 place = kRefreshTimePlace;
    for (std::size_t i = 0; i < refreshTime_.size(); ++i) {
        refreshTime_[i]->setText(texts[i]);
        refreshTime_[i]->setPosition(place);
        place.x += refreshTime_[i]->width();
    }
}

void NewShopLayer::updateData(Cell& column, const Pair& pair) {
    for (int row = 0; row < 2; ++row) {
        Node* slot = column.child(row);
        // Columns are reused, so visibility is set both ways: a slot that was empty must come back
        // when a new list fills it.
        slot->setVisible(pair[row].has_value());
        if (pair[row]) updateSlot(*slot, *pair[row]);
    }
}

void NewShopLayer::updateSlot(Node& slot, const Goods& goods) {
    slot.find("card")->children().front()->as<CardManager>()->resetData(goods.award);
    slot.find<ui::Image>("bg")->setImage(lookOf(shopType_).cardGround);
    // Coins and diamonds have their own icons. For any other `sellType` the slot keeps the picture
    // it already has.
    if (goods.sellType == static_cast<int>(Constant::TYPETAB::MONEY)) {
        slot.find<ui::Image>("priceIcon")->setImage("icon/jibi_xiao.png");
    } else if (goods.sellType == static_cast<int>(Constant::TYPETAB::GOOLD)) {
        slot.find<ui::Image>("priceIcon")->setImage("icon/zuanshi_xiao.png");
    }
    slot.find<engine::Label>("priceLabel")->setText(std::to_string(goods.price));
    slot.find("coverBg")->setOpacity(goods.isSellOver ? 255 : 0);

    auto* button = slot.find<ui::Button>("btnBg/buyBtn");
    button->setImage(goods.isSellOver ? "button/btn_lvse_huise.png" : "button/btn_lvse.png");
    button->setText(goods.isSellOver ? "售罄" : "购买");
    // The handler holds a copy of the offer, because the list's array may be replaced while the
    // slot is still on the screen.
    button->onTap([this, goods] { askToBuy(goods); });
    button->setTouchEnabled(!goods.isSellOver);
}

void NewShopLayer::askToBuy(const Goods& goods) {
    // The offer is copied again into both callbacks, as the dialog and the reply outlive this
    // call. The number sent is the offer's full amount, so an offer is bought whole. The reply
    // brings no new list, hence the sold mark is set here by hand.
    const auto buy = [this, goods] {
        NetworkManager::sendPack(this, MallBuyItemRequest{.mallID = goods.mallID, .number = goods.award.num},
                                 [this, goods](const ReplyRecord& reply) {
                                     if (reply.refused) return;
                                     ShowText::createAndRun("购买成功");
                                     se::PlayEffect(se::sounds::button_buy);
                                     markSold(goods.mallID);
                                 });
    };
    const bool takesCoins = goods.sellType == static_cast<int>(Constant::TYPETAB::MONEY);
    // The warning is put in front of the question and does not prevent the purchase.
    const std::string warning = isSpare(goods.award) ? "这支部队的军衔已经是最高一级。" : "";
    TipsWindow::create(
        {.msg = warning + fmt::format("是否花费{}{}购买{}?", goods.price, takesCoins ? "金币" : "钻石", goods.name),
         .style = TipsWindow::Style::OkCancel,
         .callBackOk = buy,
         .owner = this});
}

void NewShopLayer::markSold(int mallID) {
    // Works on the list's own array, so the mark lasts until the next list replaces it. The second
    // slot of the last column may be empty and is skipped.
    for (Pair& pair : itemView_->array()) {
        for (std::optional<Goods>& goods : pair) {
            if (goods && goods->mallID == mallID) goods->isSellOver = true;
        }
    }
    itemView_->updateModify();
}

void NewShopLayer::askToRefresh() {
    const auto refresh = [this] {
        NetworkManager::sendPack(this, ResetMallRequest{.type = static_cast<int>(shopType_)},
                                 [this](const MallListReply& reply) {
                                     // An empty list is what tells a failed refresh here: the old
                                     // goods and the old price then stay.
                                     if (reply.mallIDs.empty()) return;
                                     setNextCost(reply.nextCost);
                                     itemView_->setArray(analyzeItemData(reply.mallIDs, reply.mallIDStr));
                                     ShowText::createAndRun("刷新成功");
                                 });
    };
    // The price shown comes from the latest goods list, which is why each list reply that carries
    // a count passes it to `setNextCost`.
    TipsWindow::create({.msg = fmt::format("是否花费{}钻石刷新?", nextCost_),
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = refresh,
                        .owner = this});
}

void NewShopLayer::close() {
    // A false answer ends the call before anything is sent or scheduled.
    if (!beginClosing()) return;
    // Sent without an owner or a handler: the layer is about to go and waits for no answer.
    NetworkManager::sendPack(LeftMallRequest{});
    dropAnimation_->setAnimation("01_back");
    // Both delays start now. At 0.35 seconds the controls vanish and the background begins a fade
    // of another 0.35, so it is gone at 0.7, and the layer is removed at 1. Changing one of these
    // times means checking that the fade still ends before the removal.
    delay(kHideSeconds, [this] {
        showControls(false);
        bg_->run(act::fadeOut(kHideSeconds));
    });
    delay(kCloseSeconds, [this] { removeFromParent(); });
}

}  // namespace salient
