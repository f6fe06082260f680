/*
 * Brings the nearest cell of a table to the middle and reports it. Scrolling calls `followScroll`,
 * which restyles the cells and clears `reported_`; `onUpdate` waits until the table is neither
 * held nor rushing, corrects its goal, and tells the listener once it rests.
 */
#include "client/Widget/Older/Gallery.h"

#include <cmath>

namespace salient {

namespace {

/// Offsets closer than this are the same place.
constexpr float kTolerance = 0.01f;

}  // namespace

GalleryFrame::GalleryFrame(const GalleryOptions& options)
    : table_(emplace<ui::TableView>(options.size, ui::Direction::Horizontal)), spacing_(options.spacing) {
    base::require(spacing_ > 0, "a carousel's spacing must be positive");
    table_->setPosition(options.pos);
    table_->setWheelStep(spacing_);
    table_->onScroll([this](Vec2) { followScroll(); });
    enableUpdate();
}

void GalleryFrame::load(ui::TableView::Source source) {
    // Lets the first and last items reach the middle: a width of 400 with spacing 60 leaves 170 on
    // either side.
    source.padding = (table_->width() - spacing_) / 2;
    table_->setSource(std::move(source));
}

void GalleryFrame::onUpdate(float /*seconds*/) {
    if (table_->isHeld() || table_->isRushing() || table_->count() == 0) return;

    // Exactly half way counts towards the first item.
    const float items = -table_->goalOffset().x / spacing_;
    // With spacing 60, a goal of -90 is 1.5 items and gives 1, while -96 is 1.6 and gives 2. The
    // clamp holds an overscrolled goal to an existing item.
    const int nearest = std::clamp(static_cast<int>(std::ceil(items - 0.5f)), 0, table_->count() - 1);
    if (std::abs(items - static_cast<float>(nearest)) * spacing_ > kTolerance) {
        return table_->scrollToItem(nearest, ui::ScrollView::kScrollSeconds);
    }

    if (!table_->isResting() || std::exchange(reported_, true)) return;
    Cell* middle = table_->cellAt(nearest);
    // The listener is called through a copy, so it may replace itself while it runs.
    if (const auto listener = listener_; listener && middle) listener(*middle);
}

void GalleryFrame::followScroll() {
    reported_ = false;
    for (Cell* cell : table_->cells()) {
        const float distance = std::abs(table_->offset().x + static_cast<float>(cell->index()) * spacing_);
        // At width 400 and spacing 60, a neighbour 60 away gets 1 - 60 / 460, about 0.87.
        const float scale = 1 - distance / (table_->width() + spacing_);
        cell->setIgnoresAnchor(true);
        cell->setAnchor(Anchor::Center);
        cell->setCascadeOpacity(true);
        cell->setScale(scale);
        cell->setOpacity(static_cast<int>(255 * scale));
    }
}

}  // namespace salient
