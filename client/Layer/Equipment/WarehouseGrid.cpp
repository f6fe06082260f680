/*
 * Keeps one place as the choice in a list whose rows hold either a title or four cells. Taps,
 * showRows and replaceRows all end in choose, which looks the place up in the current rows,
 * redraws and tells the owner. fillRow lights the cell whose place equals chosen_, so chosen_ has
 * to be right before a redraw.
 */
#include "client/Layer/Equipment/WarehouseGrid.h"

#include "client/Widget/Card/CardParts.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

std::string cellName(int column) {
    return fmt::format("bg{}", column + 1);
}

}  // namespace

WarehouseGrid::WarehouseGrid(const ListOptions& options, Look look, std::function<void(const WarehouseItem&)> onChosen)
    : ListView1(options), look_(std::move(look)), onChosen_(std::move(onChosen)) {
    const auto build = [this](Cell& cell) {
        cellLayout(look_.rowLayout)(cell);
        for (int column = 0; column < WarehouseRow::kCells; ++column) {
            Node* slot = cell.find("bg2")->child(cellName(column));
            look_.build(*slot);
            CardParts::listenForTap(*slot, CardParts::Axis::Vertical, [this, slot, column](const Touch&) {
                // The row is looked up at the time of the tap, because a slot is built once and
                // then filled with one row after another.
                const WarehouseRow& row = itemOf(*slot);
                if (!row.isTitle) choose(row.cells[column].place);
            });
        }
    };
    setAdapter({.build = build, .fill = [this](Cell& cell, const WarehouseRow& row) { fillRow(cell, row); }});
}

void WarehouseGrid::showRows(std::vector<WarehouseRow> rows) {
    const auto first = std::ranges::find(rows, false, &WarehouseRow::isTitle);
    // Read before the rows are moved away. With no row of cells there is no choice.
    chosen_ = first == rows.end() ? std::nullopt : std::optional(first->cells.front().place);
    setArray(std::move(rows));
    choose(chosen_);
}

void WarehouseGrid::replaceRows(std::vector<WarehouseRow> rows) {
    const std::vector<Whereabouts> before = filledPlaces();
    array() = std::move(rows);
    const std::vector<Whereabouts> now = filledPlaces();
    const auto last = std::ranges::find(before, chosen_);
    // If the chosen item has gone, its old index among the filled cells picks the successor. With
    // A, B, C and B gone, index 1 now gives C; with C gone, index 2 is cut to 1 and gives B. An
    // empty cell that was chosen is not in the old list, so choose keeps it if its place still
    // exists and otherwise clears it.
    if (last != before.end() && !find(chosen_) && !now.empty()) {
        chosen_ = now[std::min<std::size_t>(last - before.begin(), now.size() - 1)];
    }
    choose(chosen_);
}

void WarehouseGrid::choose(std::optional<Whereabouts> place) {
    const WarehouseItem* item = find(place);
    chosen_ = item ? place : std::nullopt;
    redraw();
    // The owner is told on each call, even when the choice is the same, and gets an empty item if
    // nothing was found. An empty cell can be lit too, as it has a place. The reference points
    // into the rows, so it holds only until they are replaced.
    onChosen_(item ? *item : WarehouseItem{});
}

const WarehouseItem* WarehouseGrid::find(const std::optional<Whereabouts>& place) {
    for (const WarehouseRow& row : array()) {
        for (const WarehouseItem& item : row.cells) {
            if (item.place == place) return &item;
        }
    }
    return nullptr;
}

std::vector<Whereabouts> WarehouseGrid::filledPlaces() {
    std::vector<Whereabouts> places;
    for (const WarehouseRow& row : array()) {
        for (const WarehouseItem& item : row.cells) {
            if (item) places.push_back(item.place);
        }
    }
    return places;
}

void WarehouseGrid::fillRow(Cell& cell, const WarehouseRow& row) {
    Node* title = cell.find("bg1");
    title->setVisible(row.isTitle);
    title->find<engine::Label>("lab_title")->setText(row.title);
    Node* slots = cell.find("bg2");
    slots->setVisible(!row.isTitle);
    // A title row has no cells, so it must not reach the loop, which counts on exactly four.
    if (row.isTitle) return;
    for (int column = 0; column < WarehouseRow::kCells; ++column) {
        Node& slot = *slots->child(cellName(column));
        const WarehouseItem& item = row.cells[column];
        slot.child("back")->setVisible(item.place == chosen_);
        look_.draw(slot, item);
    }
}

}  // namespace salient
