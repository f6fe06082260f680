/*
 * Turns goods into cells, and cells into rows of four. held and product look up the template that
 * makes a cell count as filled; groupRows sorts such cells by a template column, sets a heading
 * before each group and leaves the cutting and padding to appendRows.
 */
#include "client/Layer/Equipment/WarehouseItem.h"

#include "common/Data/DataManager.h"

namespace salient {
namespace {

WarehouseItem::Kind kindOf(const Row& row) {
    switch (Constant::GoodsType{row.integer("goodsType")}) {
        case Constant::GoodsType::EQUIPMENT: return WarehouseItem::Kind::Equipment;
        case Constant::GoodsType::MATERIAL: return WarehouseItem::Kind::Material;
        case Constant::GoodsType::SPECIAL:
            return row.integer("canUse") == Constant::canUse ? WarehouseItem::Kind::Usable : WarehouseItem::Kind::Other;
    }
    // Goods types without a case of their own end up here.
    return WarehouseItem::Kind::Unknown;
}

}  // namespace

WarehouseItem WarehouseItem::held(const GoodsSnap& snap) {
    const auto found = DataManager::getAllItemData(snap.goodsTempID);
    // The place is kept although the template is missing, so the cell can still be told apart
    // while it counts as empty.
    if (!found) return {.place = whereaboutsOf(snap)};
    return {.place = whereaboutsOf(snap), .row = &found->row, .snap = snap, .type = kindOf(found->row)};
}

WarehouseItem WarehouseItem::product(int tempID) {
    const auto found = DataManager::getAllItemData(tempID);
    // A product lies nowhere, so its template number serves as the slot and tells it from other
    // products.
    return {.place = {.slot = tempID}, .row = found ? &found->row : nullptr, .snap = {.goodsTempID = tempID}};
}

void appendRows(std::vector<WarehouseRow>& rows, std::vector<WarehouseItem> items) {
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (i % WarehouseRow::kCells == 0) rows.emplace_back();
        rows.back().cells.push_back(std::move(items[i]));
    }
    // Without items no row was added, and rows may have no last element to pad.
    if (items.empty()) return;
    for (auto& cells = rows.back().cells; cells.size() < WarehouseRow::kCells;) {
        // No item has a negative slot.
        const auto number = static_cast<int>(rows.size() * WarehouseRow::kCells + cells.size());
        cells.push_back({.place = {.slot = -number}});
    }
}

std::vector<WarehouseRow> groupRows(const std::vector<WarehouseItem>& items, std::string_view column,
                                    const GroupTitles& titles) {
    std::map<int, std::vector<WarehouseItem>> groups;
    // Reads the template unchecked, so the items passed in must all have one.
    for (const WarehouseItem& item : items) groups[item.row->integer(column)].push_back(item);
    std::vector<WarehouseRow> rows;
    for (auto& [key, members] : groups) {
        const auto title = titles.find(key);
        rows.push_back(WarehouseRow::heading(title == titles.end() ? "" : title->second));
        appendRows(rows, std::move(members));
    }
    return rows;
}

}  // namespace salient
