#pragma once

#include <functional>
#include <vector>

#include "base/Error.h"
#include "client/Com/Engine.h"
#include "engine/UI/TableView.h"

namespace salient {

/// The place of one item in a list or carousel. Its `index()`, from 0, changes whenever it is used for another item.
using Cell = engine::ui::TableCell;

/// A `build` that gives each cell the layout of that file, tagged 100, in its middle.
std::function<void(Cell&)> cellLayout(std::string file);

/// What a list or carousel shows, and how.
template <class Item>
struct Adapter {
    std::vector<Item> array;
    /// Gives a new cell its children. Only as many cells are built as show at once.
    std::function<void(Cell&)> build;
    /// Makes a cell show an item; it also follows `build`. It must set all that differs from item to item, and may
    /// give the cell's buttons their `onTap`.
    std::function<void(Cell&, const Item&)> fill;
    /// A tap on a cell, where no widget of the cell took it.
    std::function<void(Cell&, const Item&)> tap;
    /// An item's own length, in place of the list's `spacing`.
    std::function<float(const Item&)> spacing;
};

/// The half of a list or carousel that knows the type of its items; `View` is the other half.
template <class Item, class View>
class Adapted : public View {
public:
    using View::View;

    /// Takes the adapter and shows its items from the first. The cells in view are filled before this returns.
    void setAdapter(Adapter<Item> adapter) {
        adapter_ = std::move(adapter);
        this->tableView()->onCellTap([this](Cell& cell) {
            // Copies, since the handler may well replace the array or the adapter.
            if (const auto tap = adapter_.tap; tap && shows(cell)) tap(cell, Item(itemOf(cell)));
        });
        this->load({
            .count = [this] { return getCount(); },
            .length = [this](int i) { return adapter_.spacing ? adapter_.spacing(array()[i]) : this->spacing(); },
            .build = adapter_.build,
            .fill = [this](Cell& cell) { fill(cell); },
        });
    }

    /// Shows other items, from the first.
    void setArray(std::vector<Item> array) {
        adapter_.array = std::move(array);
        this->tableView()->reload();
        this->itemsChanged();
    }
    /// The items, to read or to change in place before `updateModify`.
    std::vector<Item>& array() { return adapter_.array; }
    int getCount() const { return static_cast<int>(adapter_.array.size()); }
    /// Fills the cells in view again and stays where it is scrolled to, also if the number of items has changed.
    void updateModify() {
        if (getCount() != this->tableView()->count() || adapter_.spacing) {
            this->tableView()->reloadInPlace();
        } else {
            for (Cell* cell : this->tableView()->cells()) fill(*cell);
        }
        this->itemsChanged();
    }

    /// The item shown by a cell, or by the cell that `node` lies in.
    Item& itemOf(Node& node) {
        auto* cell = dynamic_cast<Cell*>(&node);
        if (!cell) cell = node.ancestor<Cell>();
        base::require(cell && shows(*cell), "the node lies in no cell that shows an item");
        return adapter_.array[cell->index()];
    }

private:
    bool shows(const Cell& cell) const { return cell.index() < getCount(); }
    void fill(Cell& cell) {
        if (adapter_.fill && shows(cell)) adapter_.fill(cell, itemOf(cell));
    }

    Adapter<Item> adapter_;
};

}  // namespace salient
