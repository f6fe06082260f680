#pragma once

#include <filesystem>
#include <memory>
#include <mutex>
#include <span>
#include <string_view>
#include <vector>

#include "common/Data/Columns.h"
#include "common/Data/Key.h"
#include "common/Data/Row.h"

struct sqlite3;

namespace salient {

/// A read-only SQLite file served from memory: a table is read whole when it is first named, and indexed by a set of
/// columns when it is first searched by them. Nothing is ever changed or dropped, so what it hands out stays valid and
/// may be read without a lock. Safe on any thread. The game reaches it through `DataManager`.
class TemplateDatabase {
public:
    /// Throws, naming the file, when it is missing or not a database.
    explicit TemplateDatabase(std::filesystem::path file);
    ~TemplateDatabase();

    const std::filesystem::path& file() const { return file_; }

    /// The rows that meet every condition; all of them when there is none. Throws for an unknown table or column.
    const Rows& find(std::string_view table, std::span<const Condition> conditions);

    /// Runs one SELECT statement with `values` bound to its parameters, as texts.
    std::vector<Row> select(std::string_view statement, std::span<const Key> values);

private:
    class Table;
    struct Closer {
        void operator()(sqlite3* connection) const;
    };
    struct Result {
        std::shared_ptr<const Columns> columns;
        std::vector<Row> rows;
    };

    Table& tableNamed(std::string_view name);
    Result run(std::string_view source, std::string_view statement, std::span<const Key> values);

    std::filesystem::path file_;
    std::mutex mutex_;
    std::unique_ptr<sqlite3, Closer> connection_;
    SqlNameMap<std::unique_ptr<Table>> tables_;
};

}  // namespace salient
