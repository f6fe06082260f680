/*
 * Gives cells only to the items in view, whatever their lengths. `measure` parks every cell and
 * turns the source's lengths into running edges; `scrolled` then finds the range of visible items,
 * parks what fell outside it and shows what is missing. Since cells are filled only from there,
 * whatever measures anew must also see to it that the offset is announced.
 */
#include "engine/UI/TableView.h"

#include <algorithm>

#include "base/Error.h"

namespace engine::ui {

TableView::TableView(Size size, Direction direction) : ScrollView(size, direction) {}

void TableView::setSource(Source source) {
    base::require(source.count && source.length && source.fill, "a table's source needs count, length and fill");
    source_ = std::move(source);
    reload();
}

void TableView::reload() {
    measure();
    const Vec2 before = offset();
    setOffset(startOffset());
    // Going to the start announces the offset only if that changes it. A list already at its start
    // would otherwise stay without cells, as `measure` has parked them all.
    if (offset() == before) announceOffset();
}

void TableView::reloadInPlace() {
    measure();
    announceOffset();
}

TableCell* TableView::cellAt(int index) const {
    const auto found = shown_.find(index);
    return found == shown_.end() ? nullptr : found->second.get();
}

std::vector<TableCell*> TableView::cells() const {
    std::vector<TableCell*> cells;
    for (const auto& [index, cell] : shown_) cells.push_back(&*cell);
    return cells;
}

void TableView::scrollToItem(int index, float seconds) {
    const float edge = edges_[std::clamp(index, 0, count())] - edges_.front();
    setOffset(startOffset() + (isRow() ? Vec2{-edge, 0} : Vec2{0, edge}), seconds);
}

void TableView::scrolled() {
    const float from = isRow() ? -offset().x : offset().y - startOffset().y;
    const float to = from + (isRow() ? width() : height());
    // With edges 10, 60, 110, 160 and a view from 60 to 120, the upper bound of 60 is entry 2, so
    // `first` is 1; the lower bound of 120 is entry 3, so items 1 and 2 show.
    const int first = std::max(static_cast<int>(std::ranges::upper_bound(edges_, from) - edges_.begin()) - 1, 0);
    const int last = static_cast<int>(std::ranges::lower_bound(edges_, to) - edges_.begin());

    park(first, last);
    // The source is asked again each time: its items may have shrunk since the reload, or while a cell was filled.
    for (int index = first; index < std::min(last, count()) && index < source_.count(); ++index) {
        if (!shown_.contains(index)) show(index);
    }
}

void TableView::tapped(Vec2 world) {
    for (TableCell* cell : cells()) {
        if (!cell->hitTest(world)) continue;
        if (const auto handler = onCellTap_) handler(*cell);
        return;
    }
}

void TableView::onResize() {
    ScrollView::onResize();
    reloadInPlace();
}

void TableView::measure() {
    park(0, 0);
    edges_.assign(1, source_.padding);
    const int items = source_.count ? source_.count() : 0;
    for (int index = 0; index < items; ++index) edges_.push_back(edges_.back() + source_.length(index));
    const float total = edges_.back() + source_.padding;
    setInnerSize(isRow() ? Size{total, 0} : Size{0, total});
}

/// Hides the cells outside [first, last). The lowest is parked last, so that after a reload it serves first again.
void TableView::park(int first, int last) {
    for (auto entry = shown_.end(); entry != shown_.begin();) {
        --entry;
        if (entry->first >= first && entry->first < last) continue;
        entry->second->setVisible(false);
        parked_.push_back(entry->second);
        entry = shown_.erase(entry);
    }
}

void TableView::show(int index) {
    const bool isNew = parked_.empty();
    TableCell* cell = isNew ? content()->emplace<TableCell>() : &*parked_.back();
    if (!isNew) parked_.pop_back();
    shown_[index] = cell;

    const float length = edges_[index + 1] - edges_[index];
    // Index, size and place are set before the callbacks run, so that these can rely on them.
    cell->index_ = index;
    cell->setVisible(true);
    cell->setSize(isRow() ? Size{length, height()} : Size{width(), length});
    // y counts upwards: in content 400 high, an item from 10 to 60 lies at y 340.
    cell->setPosition(isRow() ? Vec2{edges_[index], 0} : Vec2{0, innerSize().height - edges_[index + 1]});
    if (isNew && source_.build) base::guarded(source_.build, *cell);
    base::guarded(source_.fill, *cell);
}

}  // namespace engine::ui
