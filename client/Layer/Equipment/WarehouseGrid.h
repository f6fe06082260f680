#pragma once

#include <functional>
#include <optional>

#include "client/Layer/Equipment/WarehouseItem.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The scrolling cells of the warehouse and of the compose browser. One cell is chosen: it is lit, and its owner hears
/// what it holds.
class WarehouseGrid : public ListView1<WarehouseRow> {
public:
    struct Look {
        std::string rowLayout;                                       ///< The layout of a row.
        std::function<void(Node& cell)> build;                       ///< Adds the card of a new cell.
        std::function<void(Node& cell, const WarehouseItem&)> draw;  ///< Has it show an item, or nothing.
    };

    WarehouseGrid(const ListOptions& options, Look look, std::function<void(const WarehouseItem&)> onChosen);

    /// Shows rows from the top, with the first cell chosen.
    void showRows(std::vector<WarehouseRow> rows);
    /// Shows changed rows without scrolling. The choice stays with its place. If that is gone, what has moved up to
    /// where it stood is chosen.
    void replaceRows(std::vector<WarehouseRow> rows);
    /// Draws the rows in view anew.
    void redraw() { updateModify(); }

    /// Chooses a place; without one, or if no cell has it, none is lit.
    void choose(std::optional<Whereabouts> place);

private:
    void fillRow(Cell& cell, const WarehouseRow& row);
    const WarehouseItem* find(const std::optional<Whereabouts>& place);
    /// The places of the cells that hold something, in their order.
    std::vector<Whereabouts> filledPlaces();

    Look look_;
    std::function<void(const WarehouseItem&)> onChosen_;
    std::optional<Whereabouts> chosen_;
};

}  // namespace salient
