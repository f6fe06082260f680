/*
 * Wraps each content in a clipping panel of the pager's size, so nothing spills onto a
 * neighbouring page.
 */
#include "client/Widget/Older/PagerView.h"

#include "engine/Scene/Director.h"

namespace salient {

PagerView::PagerView() : PageView(Director::get().visibleRect().size) {
    setAnchor(Anchor::Center);
    setPosition(Director::get().visibleRect().center());
}

void PagerView::setAdapter(PagerAdapter contents) {
    removeAllPages();
    for (auto& content : contents) {
        ui::Panel* page = addPage(std::make_unique<ui::Panel>(size()));
        // The page is already counted here, so the first one gets tag 1.
        page->setTag(pageCount());
        page->setClipping(true);
        page->add(std::move(content));
    }
}

}  // namespace salient
