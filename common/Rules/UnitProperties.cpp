/*
 * Answers for a unit's columns out of several stacked rows. Each read goes through `rowWith`,
 * which finds the row that answers for the column, and the typed getters then leave the conversion
 * to that row.
 */
#include "common/Rules/UnitProperties.h"

#include <algorithm>

#include "base/Error.h"

namespace salient {

bool UnitProperties::has(std::string_view column) const {
    return rowWith(column) != nullptr;
}

const std::string& UnitProperties::text(std::string_view column) const {
    return requireRowWith(column).text(column);
}

int UnitProperties::integer(std::string_view column) const {
    return requireRowWith(column).integer(column);
}

double UnitProperties::number(std::string_view column) const {
    return requireRowWith(column).number(column);
}

const Row* UnitProperties::rowWith(std::string_view column) const {
    // Searches from the row added last, so the order of `overlay` calls decides which row wins.
    const auto found = std::find_if(rows_.rbegin(), rows_.rend(), [&](const Row* row) { return row->has(column); });
    return found == rows_.rend() ? nullptr : *found;
}

const Row& UnitProperties::requireRowWith(std::string_view column) const {
    const Row* row = rowWith(column);
    base::require(row, "none of the unit's rows has the column {}", column);
    return *row;
}

}  // namespace salient
