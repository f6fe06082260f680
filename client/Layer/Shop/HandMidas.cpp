/*
 * Sells coins for diamonds, one use at a time or several at once, within a daily limit set by the
 * VIP level. The number of uses made today comes from the server, and `refresh` derives the next
 * price, the uses left and the visible buttons from it. A purchase's reply tells just success or
 * failure; what it brought arrives separately as a push and is put at the head of the list. After
 * a success the count is asked for again, which leads back to `refresh`.
 */
#include "client/Layer/Shop/HandMidas.h"

#include <algorithm>

#include "client/Com/CacheManager.h"
#include "client/Com/Routes/Shop.h"
#include "client/Global/PlayerInfo.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Rules/Terms.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr const char* kMidasSheet = "res/package/dianjinshou_1.plist";
constexpr float kToastSeconds = 0.8f;
constexpr Vec2 kRoomForResults{0, 20};

// `number` is the position of a use within the day, counted from 1. The result is null when the
// table has no such row, so callers must test it.
const Row* priceOfUse(int number) {
    return DataManager::getDataItem("BuyNumberCost", "number", number);
}

}  // namespace

void Routes::openCoinPurchase() {
    runningScene().emplace<HandMidas>();
}

HandMidas::HandMidas() {
    // Loaded before the panel and the list rows are built, and released again in `onExit`.
    CacheManager::addSpriteFrames(kMidasSheet);
    setOutTouchEnabled(false);
    panel_ = setCurrentBg(csh::createNormal("res/ncsui/GoldBuy.json"));
    panel_->find<ui::Button>("btn_close")->onTap([this] { removeBg(); });
    // Both buttons buy once. `refresh` shows the first at VIP level 0 and the second, next to the
    // button for several uses, above it.
    for (const char* name : {"btn_use", "btn_use_0"}) {
        panel_->find<ui::Button>(name)->onTap([this] { buy(1); });
    }
    panel_->find<ui::Button>("btn_use_1")->onTap([this] { askForFive(); });
    // The list must exist before anything can call `refresh`, which reads its length. Until the
    // count of uses has come, `refresh` returns without touching the panel.
    createList();
    network_times();
    PlayerInfo::keepShown(this, [this] { refresh(); });
    EventHelper::addListener(this, Constant::Event::NET_VIP_UPDATE, [this](const std::optional<VipUpdateNotify>& push) {
        if (!push || push->snaps.empty()) return;
        // The push is turned round so that its last result comes first, ahead of the older ones:
        // results a, b pushed onto a list holding c give b, a, c.
        std::vector<FingerSnap> results(push->snaps.rbegin(), push->snaps.rend());
        results.insert(results.end(), results_->array().begin(), results_->array().end());
        results_->setArray(std::move(results));
    });
}

void HandMidas::onExit() {
    CacheManager::removeSpriteFramesFromFile(kMidasSheet);
}

void HandMidas::createList() {
    results_ = panel_->child("bg")->emplace<ListView1<FingerSnap>>(
        ListOptions{.size = {408, 116}, .pos = {18, 10}, .spacing = 29, .drawRunnerPra = {.pos = Vec2(11, 10)}});
    results_->setAdapter(
        {.build = cellLayout("res/ncsui/GoldBuyItem.json"), .fill = [](Cell& cell, const FingerSnap& use) {
             // In this record `gold` is the diamonds spent and `money` the coins received. A
             // multiplier of 1 is no luck, so its label is hidden.
             cell.find<engine::Label>("lab_dia")->setText(std::to_string(use.gold));
             cell.find<engine::Label>("lab_gold")->setText(std::to_string(use.money));
             cell.find<engine::Label>("lab_show")->setText(fmt::format("暴击x{}", use.bei));
             cell.find("lab_show")->setVisible(use.bei != 1);
         }});
}

void HandMidas::network_times() {
    // The earlier subscription is dropped first, so that repeated purchases do not pile up
    // requests that each keep refreshing the same number.
    asked_.cancel();
    asked_ = NetworkManager::keepFresh(this, VipFunTimesRequest{}, Wait::AtOnce,
                                       [this](const VipFunTimesRequest::Reply& reply) {
                                           times_ = reply.buyMoney;
                                           refresh();
                                       });
}

void HandMidas::refresh() {
    if (!times_) return;
    const int vip = PlayerInfo::state.player.vipLevel;
    // After three uses the fourth row holds the next price. A missing row is shown as dashes.
    const Row* price = priceOfUse(*times_ + 1);
    panel_->find<engine::Label>("bg1/lab_dia")->setText(price ? price->text("buyMoney") : "--");
    panel_->find<engine::Label>("bg1/lab_gold")
        ->setText(
            DataManager::requireItem("PlayerUpgradeTemp", "level", PlayerInfo::state.player.level).text("goldCount"));
    const int limit = DataManager::requireItem("VipTemp", "vip", vip).integer("buyMoney");
    panel_->find<engine::Label>("lab_count")->setText(fmt::format("(今日可用{}/{})", limit - *times_, limit));
    // Assuming a limit of 10, two uses made leave 8, which is cut to the most that can be bought
    // at once, while nine made leave 1. A count above the limit gives 0 instead of a negative
    // number. The caption then still says 1, matching the single purchase that `askForFive` sends
    // in that case.
    usesAtOnce_ = std::clamp(limit - *times_, 0, Terms::kCoinPurchasesAtOnce);
    panel_->find<ui::Button>("btn_use_1")->setText(fmt::format("使用{}次", std::max(usesAtOnce_, 1)));
    panel_->find("btn_use")->setVisible(vip == 0);
    for (const char* name : {"btn_use_0", "btn_use_1"}) panel_->find(name)->setVisible(vip != 0);
    resetButtom(results_->getCount() > 0);
}

void HandMidas::resetButtom(bool hasResults) {
    panel_->child("bg")->setVisible(hasResults);
    // With results to show, the list's background appears and the panel is shifted to make room
    // for it; without them the panel sits in the centre.
    panel_->setPosition(VisibleRect::center() + (hasResults ? kRoomForResults : Vec2{}));
}

// The price may differ from use to use, so the rows are added up: with `next` 4 and three uses,
// rows 4, 5 and 6. A missing row adds nothing to the sum.
int HandMidas::getFiveDia(int next) const {
    int sum = 0;
    for (int number = next; number < next + usesAtOnce_; ++number) {
        if (const Row* price = priceOfUse(number)) sum += price->integer("buyMoney");
    }
    return sum;
}

void HandMidas::askForFive() {
    // There is nothing to ask about then, and the server says why.
    if (usesAtOnce_ == 0) return buy(1);
    // Reading `*times_` needs no test here: `usesAtOnce_` leaves 0 only in `refresh`, which
    // returns early while `times_` is empty.
    TipsWindow::create({.msg = fmt::format("是否花费{}钻石连续使用点金手{}次?", getFiveDia(*times_ + 1), usesAtOnce_),
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = [this] { buy(usesAtOnce_); },
                        .owner = this});
}

void HandMidas::buy(int number) {
    NetworkManager::sendPack(this, VipFunRequest{.funID = VipFunction::BuyMoney, .number = number},
                             [this](const VipFunRequest::Reply& reply) {
                                 // A failure leaves the count and the price as they are. A success
                                 // asks for the count again instead of adding to it locally.
                                 const bool isBought = reply.result == 1;
                                 ShowText::createAndRun(isBought ? "购买成功!" : "购买失败!", kToastSeconds);
                                 if (isBought) network_times();
                             });
}

}  // namespace salient
