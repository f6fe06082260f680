#pragma once

#include <map>
#include <string>
#include <vector>

#include "client/Layer/Equipment/Piece.h"
#include "common/Data/Codes.h"
#include "common/Data/Row.h"

namespace salient {

/// One cell of the warehouse, or of the compose browser.
struct WarehouseItem {
    enum class Kind { Unknown = 0, Equipment = 1, Usable = 2, Material = 3, Other = 4 };

    /// What tells the cells of a tab apart, empty ones included.
    Whereabouts place{};
    const Row* row = nullptr;  ///< The template: null in an empty cell.
    GoodsSnap snap{};          ///< What lies there. A product that is only offered for making has just its template.
    Kind type = Kind::Unknown;
    std::string tackOnID{};  ///< The troop that wears it.

    /// Something that the player holds. One whose template is unknown is an empty cell.
    static WarehouseItem held(const GoodsSnap& snap);
    /// Something that can be made.
    static WarehouseItem product(int tempID);

    explicit operator bool() const { return row != nullptr; }
};

/// A row of their lists: the title of a group, or up to four cells.
struct WarehouseRow {
    static constexpr int kCells = 4;

    std::string title{};  ///< Without one it is a row of cells.
    std::vector<WarehouseItem> cells{};
    bool isTitle = false;

    static WarehouseRow heading(std::string title) { return {.title = std::move(title), .isTitle = true}; }
};

/// Appends items in rows of four. Cells that stay empty get a place of their own.
void appendRows(std::vector<WarehouseRow>& rows, std::vector<WarehouseItem> items);

/// What the groups of a tab are called, by the number that makes the group.
using GroupTitles = std::map<int, std::string>;
/// Items in groups by a column of their templates, the groups in the order of their numbers. One that `titles` does not
/// know has an empty title.
std::vector<WarehouseRow> groupRows(const std::vector<WarehouseItem>& items, std::string_view column,
                                    const GroupTitles& titles);

}  // namespace salient
