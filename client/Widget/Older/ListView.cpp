/*
 * Lays ready-made nodes out in rows of grid cells and passes touches on both to two listeners. The
 * nodes move out of the adapter into the cells; a new size, count or background takes them back
 * out and builds the rows again. A build ends by attaching the listeners, so these may be set
 * before or after the nodes.
 */
#include "client/Widget/Older/ListView.h"

#include "base/Error.h"

namespace salient {

namespace {

/// Between rows, and between grid cells.
constexpr float kGap = 3;
constexpr int kNodeZ = 1;
constexpr int kNodeTag = 1;

std::unique_ptr<ui::Panel> makeBox(Size size, std::string_view background, int tag) {
    auto box = std::make_unique<ui::Panel>(size);
    box->setBackground(background);
    box->setClipping(true);
    box->setTag(tag);
    return box;
}

// The handler keeps its own copy of the listener, so a new one reaches existing rows only when
// `listenToRows` runs again.
void listenTo(Node* node, const ListView::TapListener& listener, int row) {
    if (!listener) return;
    auto* panel = node->as<ui::Panel>();
    panel->onTouch([=](ui::TouchPhase phase, const Touch&) { listener(*panel, phase, row); });
}

}  // namespace

ListView::ListView(const ListViewOptions& options) : ui::ListView(options.size) {
    setPosition(options.position);
    setBackground(options.background);
    setGap(kGap);
}

void ListView::setAdapter(ListAdapter adapter) {
    adapter_ = std::move(adapter);
    buildRows();
}

void ListView::setItemSize(Size size) {
    adapter_.size = size;
    rebuildRows();
}

void ListView::setGridCount(int count) {
    adapter_.gridCount = count;
    rebuildRows();
}

void ListView::setItemBackground(std::string image) {
    adapter_.itemBackground = std::move(image);
    rebuildRows();
}

void ListView::setGridBackground(std::string image) {
    adapter_.gridBackground = std::move(image);
    rebuildRows();
}

void ListView::setTap(TapListener listener) {
    tap_ = std::move(listener);
    listenToRows();
}

void ListView::setOnItemClickListener(TapListener listener) {
    itemClick_ = std::move(listener);
    listenToRows();
}

void ListView::buildRows() {
    // Zero would divide by zero, both in the column count below and in the pitch of a cell.
    base::require(adapter_.gridCount > 0, "a row needs a grid cell");
    removeAllItems();
    setDirection(adapter_.direction);

    ui::Panel* row = nullptr;
    int column = 0;
    // The array is left empty because the cells own the nodes from here on, and `rebuildRows`
    // appends to it.
    for (auto& node : std::exchange(adapter_.array, {})) {
        // Column 0 opens a new row: seven nodes with a `gridCount` of 3 make two full rows and a
        // third with one cell.
        if (column == 0) row = addItem(makeBox(adapter_.size, adapter_.itemBackground, getCount() + 1));
        row->add(makeGridCell(column))->add(std::move(node), kNodeZ, kNodeTag);
        column = (column + 1) % adapter_.gridCount;
    }
    listenToRows();
}

void ListView::rebuildRows() {
    for (Node* row : items()) {
        // The nodes must leave their cells before `buildRows` removes the old rows, or they would
        // go with them.
        for (Node* cell : row->children()) adapter_.array.push_back(cell->child(kNodeTag)->detach());
    }
    buildRows();
}

void ListView::listenToRows() {
    for (Node* row : items()) {
        listenTo(row, itemClick_, row->tag());
        for (Node* cell : row->children()) listenTo(cell, tap_, row->tag());
    }
}

std::unique_ptr<ui::Panel> ListView::makeGridCell(int column) const {
    const Size row = adapter_.size;
    const bool sideBySide = adapter_.direction == ui::Direction::Vertical;
    // In a vertical list 200 wide with two cells to a row, the pitch is 100: the cells are 97 wide
    // and start at 0 and 100.
    const float pitch = (sideBySide ? row.width : row.height) / static_cast<float>(adapter_.gridCount);
    const Size size = sideBySide ? Size{pitch - kGap, row.height} : Size{row.width, pitch - kGap};

    auto cell = makeBox(size, adapter_.gridBackground, column + 1);
    cell->setPosition((sideBySide ? Vec2{pitch, 0} : Vec2{0, pitch}) * static_cast<float>(column));
    return cell;
}

}  // namespace salient
