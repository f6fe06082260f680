/*
 * Describes a selling dialog as nested data, builds it, and sends one request when the player
 * confirms. The slider drives the display: each change of the count calls show, which updates the
 * fill, the count and the total price. Those widgets are found by name, so the names in the
 * descriptions must match the lookups. Both buttons end in close, which shrinks the view and then
 * tells the opener.
 */
#include "client/Widget/Popup/Sale.h"

#include "client/Network/NetworkManager.h"
#include "client/Widget/Older/MiniCard.h"
#include "client/Widget/UIUtils.h"
#include "common/Protocol/Goods.h"

namespace salient {
namespace {

constexpr float kSaleShrinkSeconds = 0.2f;
constexpr Size kSalePanelSize{330, 360};
/// The stretch of the bar that the knob travels.
constexpr float kSaleTrackStart = 65;
// The knob travels from x 65 to 65 + 155 = 220. The drawing and the slider share these two
// constants, so the knob and the fill stay aligned when they change.
constexpr float kSaleTrackLength = 155;
constexpr float kSaleFillHeight = 7;

Sprite::Desc frame(std::string image, Size size, Vec2 position, std::string name = "") {
    return {.img = std::move(image), .sc9 = true, .size = size, .pos = position, .name = std::move(name)};
}

Label::Desc text(std::string words, float size, Vec2 position, std::string name = "", Color color = COLOR_WHITE) {
    return {.text = std::move(words), .fontSize = size, .color = color, .pos = position, .name = std::move(name)};
}

Button::Desc knob(std::string image, Size size, Vec2 position, std::string name) {
    return {.img = {std::move(image)}, .size = size, .pos = position, .name = std::move(name)};
}

// The track's image is 14 longer than the knob's travel, 7 at each end, and so reaches from 58 to
// 227. The fill is anchored at its left edge, so that it grows to the right when show widens it.
UIUtils::Desc bar() {
    return {
        .sprite = {frame("kit/track.png", {kSaleTrackLength + 14, 17}, {kSaleTrackStart + kSaleTrackLength / 2, 25}),
                   {.img = "kit/bar_green.png",
                    .sc9 = true,
                    .size = Size{kSaleTrackLength, kSaleFillHeight},
                    .pos = {kSaleTrackStart, 25},
                    .ap = AnchorPoint::LeftMid,
                    .name = "fill"}},
        .button = {knob("sale/fewer.png", {44, 44}, {28, 25}, "btn_down"),
                   knob("kit/plus.png", {44, 44}, {257, 25}, "btn_up"),
                   knob("sale/grip.png", {36, 42}, {kSaleTrackStart, 25}, "btn_pro")}};
}

// The labels named count and total start empty, as the slider's first call to show fills them. The
// price of one piece is written here once, since it does not depend on the count.
UIUtils::Desc panel(const SaleItem& item) {
    const Vec2 middle = kSalePanelSize.center();
    return {
        .sprite = {frame("kit/window.png", kSalePanelSize, middle),
                   {.img = "kit/plate.png", .pos = {middle.x, kSalePanelSize.height - 6}},
                   frame("kit/well_light.png", {270, 40}, {middle.x, 112}),
                   {.img = "kit/well_light.png",
                    .sc9 = true,
                    .size = Size{285, 50},
                    .pos = {middle.x, 163},
                    .name = "bar",
                    .child = bar()}},
        .button = {knob("kit/close.png", {52, 52}, kSalePanelSize.at({1, 1}) - Vec2{14, 14}, "btn_close"),
                   {.img = {"kit/button_brass.png"},
                    .size = {220, 56},
                    .pos = {middle.x, 56},
                    .name = "btn_ok",
                    .child = UIUtils::Desc{.sprite = {{.img = "kit/coin.png", .pos = {110, 30}}},
                                           .Label = {text("确认", 22, {58, 30}), text("", 20, {165, 30}, "total")}}}},
        .Label = {text("出售", 24, {middle.x, kSalePanelSize.height - 6}),
                  text("", 20, {middle.x, 203}, "count", COLOR_BROWN),
                  text("出售单价", 18, {middle.x - 60, 112}, "", COLOR_BROWN),
                  text(std::to_string(item.saleValue), 20, {middle.x + 60, 112}, "", COLOR_BROWN)}};
}

}  // namespace

Sale::Sale(const SaleItem& item) {
    view_ = add(UIUtils::create(panel(item)));
    view_->setSize(kSalePanelSize);
    view_->setAnchor(Anchor::Center);
    view_->setPosition(VisibleRect::center());
    view_->setScale(0);
    auto* card = view_->emplace<MiniCard>(MiniCardDesc{.pos = {kSalePanelSize.width / 2, 270}, .style = item.style});
    card->initDate({.soldierID = item.soldierID,
                    .name = item.name,
                    .num = std::to_string(item.num),
                    .img = item.img,
                    .style = item.style,
                    .starLv = item.starLv});

    // The view must be complete by now: the slider's constructor already calls show, which looks
    // up the fill and the labels in it.
    slider_.emplace(CountSlider::Widgets{.knob = view_->find<ui::Widget>("btn_pro"),
                                         .fewer = view_->find<ui::Button>("btn_down"),
                                         .more = view_->find<ui::Button>("btn_up"),
                                         .start = kSaleTrackStart,
                                         .length = kSaleTrackLength},
                    item.num, [this, price = item.saleValue](const CountSlider& slider) { show(slider, price); });
    view_->find<ui::Button>("btn_close")->onTap([this] { close(); });
    // The item is captured by value, because the reference may not outlive the constructor while
    // the button does.
    view_->find<ui::Button>("btn_ok")->onTap([this, item] { sell(item); });
}

// Reads the slider from the parameter and not from slider_, because the first call comes while
// slider_ is still being constructed and holds no value yet.
void Sale::show(const CountSlider& slider, int price) {
    // The fill follows the unrounded share: 3 of 10 gives 155 * 0.3 = 46.5, which ends just where
    // the knob stands. During a drag at 3.7 the fill is drawn for 3.7, while the label below says
    // 3/10.
    view_->find("fill")->setSize({kSaleTrackLength * static_cast<float>(slider.share()), kSaleFillHeight});
    view_->find<engine::Label>("count")->setText(fmt::format("{}/{}", slider.count(), slider.total()));
    // Widened before multiplying, since a price of 1,000,000 times 3,000 pieces is 3,000,000,000,
    // more than a 32-bit int holds.
    view_->find<engine::Label>("total")->setText(std::to_string(std::int64_t{price} * slider.count()));
}

void Sale::sell(const SaleItem& item) {
    // The button is still there while the view shrinks, and a second tap must not send the sale
    // again.
    if (isClosing_) return;
    // The dialog does not wait for an answer: it closes right after sending.
    NetworkManager::sendPack(
        SaleGoodsRequest{.slotNum = item.slotNum, .goodsTempID = item.soldierID, .saleCount = slider_->count()});
    close();
}

void Sale::close() {
    // Sets the flag and tests its old value in one step, so the shrinking starts once and onClose_
    // is called once.
    if (std::exchange(isClosing_, true)) return;
    // onClose_ comes last because the opener may remove the dialog in it.
    view_->run(act::sequence({act::scaleTo(kSaleShrinkSeconds, 0), act::hide(), act::call([this] { onClose_(); })}));
}

}  // namespace salient
