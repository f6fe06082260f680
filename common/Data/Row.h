#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace salient {

class Columns;

/// One row of the template database. Every cell is a text; read as a number, an empty or non-numeric cell is 0.
/// Column names match without regard to case, and reading a column that the table lacks throws.
class Row {
public:
    /// The different texts of a table. Most of its cells repeat one, so a cell is only a place in this list.
    using Texts = std::vector<std::string>;

    Row(std::shared_ptr<const Columns> columns, Texts cells);
    Row(std::shared_ptr<const Columns> columns, std::shared_ptr<const Texts> texts, std::vector<std::uint32_t> cells);

    bool has(std::string_view column) const;

    const std::string& text(std::string_view column) const;
    /// The cell's number without its fraction.
    int integer(std::string_view column) const;
    double number(std::string_view column) const;
    /// A list of whole numbers; empty entries are left out.
    std::vector<int> integers(std::string_view column, char separator = '|') const;

    /// The column names and their cells, both in the table's order.
    const std::vector<std::string>& columns() const;
    const std::string& cell(std::size_t position) const { return (*texts_)[cells_[position]]; }

private:
    std::shared_ptr<const Columns> columns_;
    std::shared_ptr<const Texts> texts_;
    std::vector<std::uint32_t> cells_;
};

/// Rows in table order. None is null, and each lives as long as its database.
using Rows = std::vector<const Row*>;

}  // namespace salient
