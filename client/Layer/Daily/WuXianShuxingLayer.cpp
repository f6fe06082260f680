/*
 * Shows up to three bonuses with their prices in stars and sells one of them. A tap goes through
 * `selectPro`, which checks the price and asks the server, and then to `showBought`, which takes
 * the stars off, tells the owner and plays the spending animation. `offer_.totalStar` is this
 * layer's own count, and both the price checks and the label depend on it. `offerClose` brings out
 * the close button after a purchase, after a failed one, or at once if everything is too dear.
 */
#include "client/Layer/Daily/WuXianShuxingLayer.h"

#include <algorithm>

#include "client/Effect/EffectManager.h"
#include "client/Layer/Daily/WuXianLogic.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr Color kPassedOver{100, 100, 100};
constexpr float kCloseDelay = 0.5f;
constexpr float kCloseFadeSeconds = 0.3f;

struct OfferPlace {
    const char* button;
    const char* price;
    const char* bonus;
};
// A bonus's index in `tempIds` picks its entry here. The label names follow no regular order, and
// `Label_30_0`, which seems to belong among them, is the star total and not a price.
constexpr OfferPlace kPlaces[] = {{"Button_22", "Label_30_1", "bonus1"},
                                  {"Button_22_0", "Label_30", "bonus2"},
                                  {"Button_22_1", "Label_30_2", "bonus3"}};

/// Of the bonus codes 1 to 4.
constexpr const char* kIcons[] = {"kit/hp.png", "kit/attack.png", "kit/defence.png", "kit/speed.png"};

const Row& bonusRow(int tempID) {
    return DataManager::requireItem("Jiacheng", "tempID", tempID);
}

}  // namespace

WuXianShuxingLayer::WuXianShuxingLayer(BonusOffer offer)
    : offer_(std::move(offer)), root_(add(csh::create("res/ccsui/wxtz_select_addition.json"))->child(csh::kRootTag)) {
    // Each id needs a place, so a list of five is cut to three before anything indexes `kPlaces`
    // by it. A shorter list stays as it is.
    offer_.tempIds.resize(std::min(offer_.tempIds.size(), std::size(kPlaces)));
    root_->find<ui::Button>("Button_26")->onTap([this] {
        if (beginClosing()) delay(0, [this] { removeFromParent(); });
    });
    update();
}

void WuXianShuxingLayer::update() {
    for (std::size_t index = 0; index < offer_.tempIds.size(); ++index) {
        const OfferPlace& place = kPlaces[index];
        const Row& bonus = bonusRow(offer_.tempIds[index]);
        auto* button = root_->find<ui::Button>(place.button);
        // The codes start at 1, so `prop` 3 takes entry 2, the defence icon.
        button->find<ui::Image>("icon")->setImage(kIcons[bonus.integer("prop") - 1]);
        button->find<engine::Label>(place.bonus)->setText(WuXianLogic::bonusText(bonus));
        button->find<engine::Label>(place.price)->setText(bonus.text("costStar"));
        button->onTap([this, index] { selectPro(index); });
    }
    root_->find<engine::Label>("Label_30_0")->setText(std::to_string(offer_.totalStar));
    root_->find<engine::Label>("label")->setText(fmt::format("你已经闯过{}关", offer_.floorsWon));
    // A price equal to the stars left can still be paid: with 6 stars, 6 is not too dear but 7 is.
    // An empty offer also passes `all_of`, so it can be closed at once.
    const auto isTooDear = [this](int tempID) { return bonusRow(tempID).integer("costStar") > offer_.totalStar; };
    if (std::ranges::all_of(offer_.tempIds, isTooDear)) offerClose();
}

void WuXianShuxingLayer::selectPro(std::size_t index) {
    const Row& bonus = bonusRow(offer_.tempIds[index]);
    if (!WuXianLogic::canBuy(bonus, offer_.totalStar)) return;
    // Taps go off before the request leaves, so a second purchase cannot start while the first is
    // pending. They come back only if it fails, which limits the offer to one bonus.
    allowTaps(false);
    WuXianLogic::buyBonus(this, bonus, [this, index](bool isBought) {
        if (isBought) return showBought(index);
        // The player must not be stuck here.
        allowTaps(true);
        offerClose();
    });
}

void WuXianShuxingLayer::showBought(std::size_t index) {
    const Row& bonus = bonusRow(offer_.tempIds[index]);
    const int price = bonus.integer("costStar");
    // The count drops at once, but the label keeps the old total until `countDown` runs. With 10
    // stars and a price of 3, "-3" fades in and out first, and then the label changes to 7.
    offer_.totalStar -= price;
    // The layer that made the offer may have gone while the server was answering.
    if (offer_.owner.isAlive()) offer_.onBought(bonus);
    for (std::size_t other = 0; other < std::size(kPlaces); ++other) {
        if (other != index) root_->find(kPlaces[other].button)->setColor(kPassedOver);
    }
    auto* spent = root_->find<engine::Label>("Label_3_1_2_3_4");
    spent->setText(fmt::format("-{}", price));
    spent->setVisible(true);
    spent->setOpacity(0);
    const auto countDown = [this] {
        EffectManager::changeTextAction(root_->find<engine::Label>("Label_30_0"), std::to_string(offer_.totalStar));
        delay(kCloseDelay, [this] { offerClose(); });
    };
    // The steps add up to 0.9 seconds before `countDown`, and the close button starts to appear
    // 0.5 seconds after that.
    spent->run(act::sequence(
        {act::delay(0.2f), act::fadeIn(0.2f), act::delay(0.3f), act::fadeOut(0.2f), act::call(countDown)}));
}

void WuXianShuxingLayer::allowTaps(bool allowed) {
    for (const OfferPlace& place : kPlaces) root_->find<ui::Button>(place.button)->setTouchEnabled(allowed);
}

void WuXianShuxingLayer::offerClose() {
    auto* close = root_->find<ui::Button>("Button_26");
    // A button that already shows is left alone, or it would turn transparent and fade in again.
    if (close->isVisible()) return;
    close->setVisible(true);
    close->setOpacity(0);
    close->run(act::fadeIn(kCloseFadeSeconds));
}

}  // namespace salient
