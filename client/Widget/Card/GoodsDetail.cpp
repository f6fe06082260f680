/*
 * Fills a popup from the data tables and keeps it within the screen. `open` builds it, fills it
 * through `resetData`, places it and hands it to the running scene, where `onEnter` shifts it
 * until its panel is in view. Troops, fragments and commanders take their texts from template
 * rows, items go through `showItem`, and both ways end in `describe`. That also blanks the footer,
 * so a price or a wearer has to be written after it.
 */
#include "client/Widget/Card/GoodsDetail.h"

#include <algorithm>

#include "client/Widget/Card/CardManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Overlay.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

using Constant::TYPETAB;

constexpr float kCardScale = 0.5f;
/// As shares of the panel's size, and of the tapped card's.
constexpr Vec2 kCardPlace{0.14f, 0.72f};
// A card of 90 by 70 points puts the popup 112.5 points to the left of its centre and 35 above it.
constexpr Vec2 kOffsetFromCard{-1.25f, 0.5f};

std::string_view priceIcon(TYPETAB currency) {
    if (currency == TYPETAB::MONEY) return "icon/jibi_xiao.png";
    return currency == TYPETAB::GOOLD ? "icon/zuanshi_xiao.png" : "";
}

}  // namespace

GoodsDetail::GoodsDetail() : onTouch_([this] { removeFromParent(); }) {
    panel_ = add(csh::createNormal("res/ncsui/goodsCardDetail.json"))->find("container/bg1");
    card_ = panel_->emplace<CardManager>(GOODSCARD_TYPE);
    card_->setScale(kCardScale);
    card_->setPosition(panel_->width() * kCardPlace.x, panel_->height() * kCardPlace.y);
    card_->showAdd("");
    showFooter("", "");
    listenToTouches({.ended = [this](const Touch&) {
        // The callback is copied before the call, because it may remove the popup and `onTouch_`
        // with it. An empty one makes the touch do nothing.
        if (const auto callback = onTouch_) callback();
    }});
}

GoodsDetail* GoodsDetail::open(int id, TYPETAB type, const Wearer& wearer, Vec2 position) {
    auto detail = std::make_unique<GoodsDetail>();
    detail->resetData(id, type, wearer);
    detail->setPosition(position);
    return runningScene().add(std::move(detail), OverlayZ::kDetail);
}

Vec2 GoodsDetail::beside(Vec2 cardCenter, Size cardSize) {
    return cardCenter + Vec2{cardSize.width * kOffsetFromCard.x, cardSize.height * kOffsetFromCard.y};
}

void GoodsDetail::onEnter() {
    const Rect box = panel_->worldBounds();
    const Vec2 lowest = VisibleRect::leftBottom();
    const Vec2 highest = VisibleRect::rightTop() - Vec2{box.size.width, box.size.height};
    // The correction is a difference, so it holds wherever the panel lies within the layer: a left
    // edge at -30 on a screen that starts at 0 moves the popup 30 to the right. `std::clamp`
    // requires a panel no larger than the visible area.
    const Vec2 inSight{std::clamp(box.origin.x, lowest.x, highest.x), std::clamp(box.origin.y, lowest.y, highest.y)};
    setPosition(position() + inSight - box.origin);
}

void GoodsDetail::resetData(int id, TYPETAB type, const Wearer& wearer) {
    if (!CardLookup::isTroop(type) && type != TYPETAB::ZHIHUIGUAN) {
        showItem(id);
    } else if (const Row* row = CardLookup::templateOf(type, id)) {
        std::string name = row->text(type == TYPETAB::ZHIHUIGUAN ? "name" : "title");
        if (type != TYPETAB::SOLDIER) name += CardLookup::kFragmentSuffix;
        describe(type, id, std::move(name), row->text(type == TYPETAB::SUIPIAN ? "fragmentSummary" : "summary"));
    }
    // Without a wearer the price from `showItem` stays.
    if (!wearer) return;
    if (wearer->empty()) return showFooter("", "");
    showFooter("icon/hongdian.png", *wearer + "已装备");
}

void GoodsDetail::showItem(int id) {
    const auto item = DataManager::getAllItemData(id);
    // An unknown id leaves the former texts and card in place.
    if (!item) return;
    const Row& row = item->row;
    describe(TYPETAB::GOODS, id, row.text("name"), row.text("description"));
    if (row.integer("saleValue") != 0) showFooter(priceIcon(TYPETAB{row.integer("saleType")}), row.text("saleValue"));
}

void GoodsDetail::describe(TYPETAB type, int id, std::string name, std::string description) {
    panel_->child<engine::Label>("nameLabel")->setText(std::move(name));
    panel_->child<engine::Label>("contentLabel")->setText(std::move(description));
    card_->resetData(type, id, 1);
    card_->hideNum();
    showFooter("", "");
}

void GoodsDetail::showFooter(std::string_view icon, std::string text) {
    panel_->child<ui::Image>("icon")->setImage(icon);
    panel_->child<engine::Label>("num")->setText(std::move(text));
}

}  // namespace salient
