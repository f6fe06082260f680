/*
 * Fills the pages near the one on show through the listener and keeps the dots in step. `update`
 * notes the tab and turns the pager, and the filling happens in `turned`, so `addViewListener`
 * must come before the first `update`.
 */
#include "client/Layer/Legacy/Warehouse/PagerView1.h"

namespace salient {
namespace {

constexpr float kDotPitch = 24;
constexpr float kDotsBelow = 38;

}  // namespace

PagerView1::PagerView1(const Options& options) : pages_(emplace<ui::PageView>(options.size)) {
    setPosition(options.pos);
    for (int number = 1; number <= options.pageCount; ++number) {
        auto* page = pages_->addPage(std::make_unique<ui::Panel>(options.size));
        page->setTag(number);
        page->setClipping(true);
    }
    pages_->onTurn([this](int page) { turned(page + 1); });
    dots_ = emplace<PointCount>(PointCountOptions{.maxPoint = options.pageCount, .magin = kDotPitch});
    // Ten pages put the row 4.5 * 24 = 108 left of the middle.
    dots_->setPosition(options.size.width / 2 - static_cast<float>(options.pageCount - 1) / 2 * kDotPitch, -kDotsBelow);
}

void PagerView1::update(std::optional<std::string> tab) {
    if (tab) {
        pendingTab_ = std::move(tab);
        shown_ = 1;
    }
    pages_->turnTo(shown_.value_or(1) - 1);
}

void PagerView1::turned(int number) {
    dots_->setCurPoint(number);
    const int last = pages_->pageCount();
    const int before = std::exchange(shown_, number).value_or(1);
    if (number > 1 && number < last) {
        for (const int page : {number - 1, number, number + 1}) refill(page);
    } else if (before == 1 || before == last) {
        // Turning from 2 back to 1 fills nothing, since page 1 was filled while 2 was on show.
        refill(number);
        refill(before == 1 ? number + 1 : number - 1);
    }
}

void PagerView1::refill(int number) {
    if (auto* page = pages_->content()->tryChild<ui::Panel>(number)) {
        // The exchange empties `pendingTab_`, so just the first page filled gets the tab.
        listener_(*page, number, std::exchange(pendingTab_, {}));
    }
}

}  // namespace salient
