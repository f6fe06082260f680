/*
 * A row holds places in a list of texts, and rows of one result can share that list and their
 * column names. The typed getters all go through text(), which turns the name into a position and
 * reads the cell there.
 */
#include "common/Data/Row.h"

#include <numeric>

#include "common/Data/Columns.h"
#include "common/Data/Tool.h"

namespace salient {

Row::Row(std::shared_ptr<const Columns> columns, std::shared_ptr<const Texts> texts, std::vector<std::uint32_t> cells)
    : columns_(std::move(columns)), texts_(std::move(texts)), cells_(std::move(cells)) {}

// The size of cells_ is read from texts_, so texts_ must stay declared before it.
Row::Row(std::shared_ptr<const Columns> columns, Texts cells)
    : columns_(std::move(columns)), texts_(std::make_shared<Texts>(std::move(cells))), cells_(texts_->size()) {
    // Nothing is shared here, so cell i reads text i.
    std::iota(cells_.begin(), cells_.end(), 0);
}

bool Row::has(std::string_view column) const {
    return columns_->find(column).has_value();
}

const std::string& Row::text(std::string_view column) const {
    return cell(columns_->positionOf(column));
}

int Row::integer(std::string_view column) const {
    return Tool::toInt(text(column));
}

double Row::number(std::string_view column) const {
    return Tool::ston(text(column));
}

std::vector<int> Row::integers(std::string_view column, char separator) const {
    return Tool::splitIntegers(text(column), separator);
}

const std::vector<std::string>& Row::columns() const {
    return columns_->names();
}

}  // namespace salient
