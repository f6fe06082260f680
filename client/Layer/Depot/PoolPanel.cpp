/*
 * Fills one pool's nodes from a `DrawPool` and moves its two pages, the cover and the draws. The
 * owner calls wire() to attach the taps, then show() whenever the pool's numbers change; show()
 * sets the texts, prices and red points anew and leaves the sliding alone. The taps that slide
 * hold a copy of the panel, so they don't need the object that wired them to stay in place.
 */
#include "client/Layer/Depot/PoolPanel.h"

#include <fmt/format.h>

#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Widget/Card/CardManager.h"

namespace salient {
namespace {

constexpr float kSlideSeconds = 0.3f;
constexpr int kSlide = 1;
constexpr float kHotCardScale = 0.5f;

// 3725 seconds give 01:02:05: 3725 / 3600 = 1, 62 % 60 = 2 and 3725 % 60 = 5. show() passes only
// values above 0.
std::string countdown(int seconds) {
    return fmt::format("{:02}:{:02}:{:02}后免费", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

void showPrice(const Node& block, const DrawPool::Price& price, bool isFree) {
    block.child<engine::Label>("priceLabel")->setText(price.amount);
    block.child<ui::Image>("priceSprite")->setImage(price.icon);
    for (const char* part : {"priceLabel", "priceSprite"}) block.child(part)->setVisible(!isFree);
    block.child("priceLabel1")->setVisible(isFree);
}

void markFree(ui::Button* button, bool isFree) {
    ShowRedPoint::LogicRed(button, isFree, {button->width() - 6, button->height() - 8});
}

}  // namespace

PoolPanel::PoolPanel(Node* panel)
    : panel_(panel), cover_(panel->find("container/child1")), draws_(panel->find("container/child2")) {}

// Both pages have a "threeBtn": the cover's opens the draws, while the one on the draws page buys
// ten.
void PoolPanel::wire(std::function<void()> opened, std::function<void(int times)> draw) const {
    openButton()->onTap([panel = *this, opened = std::move(opened)] { panel.slide(true, opened); });
    draws_->find<ui::Button>("backBtn")->onTap([panel = *this] { panel.slide(false, nullptr); });
    oneButton()->onTap([draw] { draw(1); });
    draws_->find<ui::Button>("threeBtn")->onTap([draw] { draw(10); });
}

void PoolPanel::slide(bool toDraws, std::function<void()> done) const {
    // To fixed places, so that a second tap on the way changes nothing.
    const float height = cover_->height();
    // Both moves carry one tag, so a new slide replaces a running one together with its closing
    // steps; a replaced opening no longer calls `done`.
    cover_->stopAction(kSlide);
    draws_->stopAction(kSlide);
    cover_->run(act::moveTo(kSlideSeconds, {0, toDraws ? height : 0}), kSlide);
    // Nor does one buy what passes under the finger.
    const auto enableDraws = [panel = *this](bool enabled) {
        for (const char* name : {"oneBtn", "threeBtn"}) panel.draws_->find<ui::Button>(name)->setTouchEnabled(enabled);
    };
    enableDraws(false);
    // The buttons come alive before `done` runs, and stay dead after a slide back to the cover.
    std::vector<Action> steps{act::moveTo(kSlideSeconds, {0, toDraws ? 0 : -height}),
                              act::call([=] { enableDraws(toDraws); })};
    if (done) steps.push_back(act::call(std::move(done)));
    draws_->run(act::sequence(std::move(steps)), kSlide);
}

void PoolPanel::place(float x) const {
    panel_->setX(x);
    panel_->setVisible(true);
}

void PoolPanel::show(const DrawPool& pool) const {
    // The third pool's time stands still, so a countdown from it would mean nothing.
    const bool counts = pool.type != DrawPool::kElite && pool.time > 0;
    for (const Node* page : {cover_.get(), draws_.get()}) {
        auto* tips = page->find<engine::Label>("freeTips");
        tips->setVisible(counts);
        if (counts) tips->setText(countdown(pool.time));
        showPrice(*page->find("priceBg"), pool.priceOfOne(), pool.isFree());
    }
    showPrice(*draws_->find("threePriceBg"), pool.priceOfTen(), false);
    draws_->find("threeBtn/sprite")->setVisible(true);
    draws_->find<engine::Label>("oneBtnLabel")->setText(pool.time > 0 && pool.takesCups() ? "圣杯抽取" : "抽取");
    markFree(openButton(), pool.isFree());
    markFree(oneButton(), pool.isFree());
}

void PoolPanel::showHotCards(const DrawPool& pool) const {
    for (int i = 0; i < std::ssize(pool.hotCard); ++i) {
        Node* holder = cover_->tryFind(fmt::format("Panel_{}", i + 1));
        if (!holder) continue;
        // Takes away the card of an earlier call, which would otherwise stay under the new one.
        holder->removeAllChildren();
        auto* card = holder->emplace<CardManager>(GOODSCARD_TYPE);
        card->resetData(pool.hotCard[i]);
        card->setPosition(holder->size().center());
        card->setScale(kHotCardScale);
        card->showClickTips();
    }
}

}  // namespace salient
