#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;

namespace bake {

class Sources;

/// The template database, built in memory from templates/*.sql.
class Database {
public:
    /// A row's cells as text; NULL is empty.
    using Row = std::vector<std::string>;

    /// Runs the files in name order. Throws an error that names the file and line of a statement that fails.
    explicit Database(const Sources& sources);

    /// Adds a row with all its cells. An empty one becomes NULL.
    void insert(std::string_view table, const Row& row);
    std::vector<Row> select(std::string_view query) const;
    /// The database as a file.
    std::string serialise() const;

private:
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> handle_;
};

}  // namespace bake
