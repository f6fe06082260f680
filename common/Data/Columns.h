#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace salient {

/// Hashes and compares the names of tables and columns as SQLite does: ASCII letters without regard to case.
struct SqlName {
    using is_transparent = void;
    std::size_t operator()(std::string_view name) const;
    bool operator()(std::string_view left, std::string_view right) const;
};

template <class T>
using SqlNameMap = std::unordered_map<std::string, T, SqlName, SqlName>;

/// The column names that the rows of one table, or of one query, share.
class Columns {
public:
    /// `source` names the table or query in error messages.
    Columns(std::string source, std::vector<std::string> names);

    const std::vector<std::string>& names() const { return names_; }
    std::optional<std::size_t> find(std::string_view name) const;
    /// Like `find`, but the column must exist.
    std::size_t positionOf(std::string_view name) const;

private:
    std::string source_;
    std::vector<std::string> names_;
    SqlNameMap<std::size_t> positions_;
};

}  // namespace salient
