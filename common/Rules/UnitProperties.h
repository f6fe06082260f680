#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "common/Data/Row.h"

namespace salient {

/// A unit's template columns: its `SoldierTemp` or `MonsterTemp` row, overlaid by a troop's stage row and level row.
/// As with a `Row`, an empty cell is 0 and a column that none of the rows has throws.
class UnitProperties {
public:
    /// Lays a row over those added before. Template rows live as long as the program.
    void overlay(const Row& row) { rows_.push_back(&row); }

    bool has(std::string_view column) const;
    const std::string& text(std::string_view column) const;
    int integer(std::string_view column) const;
    double number(std::string_view column) const;

private:
    const Row* rowWith(std::string_view column) const;
    const Row& requireRowWith(std::string_view column) const;

    std::vector<const Row*> rows_;
};

}  // namespace salient
