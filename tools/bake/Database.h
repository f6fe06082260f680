#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "tools/bake/RowOrigins.h"

struct sqlite3;

namespace bake {

/// The template database, built in memory from templates/*.sql.
class Database {
public:
    /// A row's cells as text; NULL is empty.
    using Row = std::vector<std::string>;
    struct Rows : std::vector<Row> {
        std::string source;  ///< The "Table.column" that the first cells are from; empty if they are worked out.
    };

    /// Runs the files in name order. Throws an error that names the file and line of a statement that fails.
    explicit Database(const Sources& sources);

    /// Adds a row with all its cells. An empty one becomes NULL.
    void insert(std::string_view table, const Row& row);
    Rows select(std::string_view query) const;
    /// The file and line of the templates that gave the column "Table.column" this cell, as near as can be to `text`, a
    /// part of it. Empty if there is none.
    std::string originOf(std::string_view column, std::string_view cell, std::string_view text) const;
    /// The database as a file.
    std::string serialise() const;

private:
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> handle_;
    RowOrigins origins_;
};

}  // namespace bake
