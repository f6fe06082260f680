#include "tools/bake/Database.h"

#include <sqlite3.h>

#include "base/Error.h"
#include "tools/bake/Sources.h"
#include "tools/bake/Text.h"

namespace bake {
namespace {

using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;

void runScript(sqlite3* database, const Source& source) {
    const std::string script = source.read();
    const char* rest = script.c_str();
    while (*rest != '\0') {
        const std::size_t start = script.find_first_not_of(" \t\r\n", rest - script.c_str());
        const std::size_t offset = rest - script.c_str();
        sqlite3_stmt* prepared = nullptr;
        int result = sqlite3_prepare_v2(database, rest, -1, &prepared, &rest);
        const Statement statement(prepared, sqlite3_finalize);
        while (statement && (result == SQLITE_OK || result == SQLITE_ROW)) result = sqlite3_step(prepared);
        if (result == SQLITE_OK || result == SQLITE_DONE) continue;

        const int culprit = sqlite3_error_offset(database);
        base::fail("{}:{}: {}", source.origin, lineAt(script, culprit < 0 ? start : offset + culprit),
                   sqlite3_errmsg(database));
    }
}

sqlite3* openInMemory() {
    sqlite3* database = nullptr;
    base::require(sqlite3_open(":memory:", &database) == SQLITE_OK, "cannot open a database in memory");
    return database;
}

}  // namespace

Database::Database(const Sources& sources) : handle_(openInMemory(), sqlite3_close) {
    for (const Source& source : sources.list("templates", ".sql")) runScript(handle_.get(), source);
}

void Database::insert(std::string_view table, const Row& row) {
    const std::string marks = fmt::to_string(fmt::join(std::vector<std::string>(row.size(), "nullif(?, '')"), ", "));
    const std::string insertion = fmt::format("INSERT INTO {} VALUES ({})", table, marks);
    sqlite3_stmt* prepared = nullptr;
    sqlite3_prepare_v2(handle_.get(), insertion.c_str(), -1, &prepared, nullptr);
    const Statement statement(prepared, sqlite3_finalize);
    for (int position = 0; const std::string& cell : row) {
        sqlite3_bind_text(prepared, ++position, cell.data(), static_cast<int>(cell.size()), SQLITE_STATIC);
    }
    base::require(sqlite3_step(prepared) == SQLITE_DONE, "{} in: {}", sqlite3_errmsg(handle_.get()), insertion);
}

std::vector<Database::Row> Database::select(std::string_view query) const {
    sqlite3_stmt* prepared = nullptr;
    sqlite3_prepare_v2(handle_.get(), query.data(), static_cast<int>(query.size()), &prepared, nullptr);
    const Statement statement(prepared, sqlite3_finalize);
    base::require(statement, "{} in: {}", sqlite3_errmsg(handle_.get()), query);

    std::vector<Row> rows;
    int result = SQLITE_OK;
    while ((result = sqlite3_step(prepared)) == SQLITE_ROW) {
        Row& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(prepared); ++column) {
            const unsigned char* cell = sqlite3_column_text(prepared, column);
            row.emplace_back(cell ? reinterpret_cast<const char*>(cell) : "");
        }
    }
    base::require(result == SQLITE_DONE, "{} in: {}", sqlite3_errmsg(handle_.get()), query);
    return rows;
}

std::string Database::serialise() const {
    sqlite3_int64 size = 0;
    const std::unique_ptr<unsigned char, void (*)(void*)> bytes(sqlite3_serialize(handle_.get(), "main", &size, 0),
                                                                sqlite3_free);
    return bytes ? std::string(reinterpret_cast<const char*>(bytes.get()), size) : std::string();
}

}  // namespace bake
