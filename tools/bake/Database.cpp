/*
 * Builds an SQLite database in memory from the SQL files under templates and answers queries on it
 * with cells as text. While the scripts run, an update hook reports written rows to the RowOrigins
 * member, which later lets originOf lead a cell back to a file and line. The hook is set during
 * construction alone, so rows added through insert are not recorded there. Failures are thrown
 * together with SQLite's own message.
 */
#include "tools/bake/Database.h"

#include <sqlite3.h>

#include "base/Error.h"
#include "tools/bake/Sources.h"
#include "tools/bake/Text.h"

namespace bake {
namespace {

using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;

// Works through the script one statement at a time, as SQLite moves `rest` past the one it has
// prepared. beginStatement must come before the first step, because the hook credits rows to the
// latest statement.
void runScript(sqlite3* database, const Source& source, RowOrigins& origins) {
    const std::string script = source.read();
    origins.beginFile(source, script);
    const char* rest = script.c_str();
    while (*rest != '\0') {
        const std::size_t offset = rest - script.c_str();
        sqlite3_stmt* prepared = nullptr;
        int result = sqlite3_prepare_v2(database, rest, -1, &prepared, &rest);
        // Null if the stretch holds nothing but blanks or comments, or if it does not compile;
        // then no step is taken.
        const Statement statement(prepared, sqlite3_finalize);
        origins.beginStatement(std::min(script.find_first_not_of(" \t\r\n", offset), script.size()),
                               rest - script.c_str());
        while (statement && (result == SQLITE_OK || result == SQLITE_ROW)) result = sqlite3_step(prepared);
        if (result == SQLITE_OK || result == SQLITE_DONE) continue;

        // SQLite counts this from the text it was handed, so 7 in a statement prepared from 100
        // means 107 in the script. It is negative when no token is to blame, as with a broken
        // constraint; then the number of rows already written tells the place.
        const int culprit = sqlite3_error_offset(database);
        base::fail("{}: {}", culprit < 0 ? origins.atFailure() : origins.at(offset + culprit),
                   sqlite3_errmsg(database));
    }
}

void noteWriting(void* origins, int operation, const char* /*schema*/, const char* table, sqlite3_int64 row) {
    if (operation != SQLITE_DELETE) static_cast<RowOrigins*>(origins)->wrote(table, row);
}

sqlite3* openInMemory() {
    sqlite3* database = nullptr;
    base::require(sqlite3_open(":memory:", &database) == SQLITE_OK, "cannot open a database in memory");
    return database;
}

}  // namespace

Database::Database(const Sources& sources) : handle_(openInMemory(), sqlite3_close) {
    sqlite3_update_hook(handle_.get(), noteWriting, &origins_);
    for (const Source& source : sources.list("templates", ".sql")) runScript(handle_.get(), source, origins_);
    sqlite3_update_hook(handle_.get(), nullptr, nullptr);
}

void Database::insert(std::string_view table, const Row& row) {
    const std::string marks = fmt::to_string(fmt::join(std::vector<std::string>(row.size(), "nullif(?, '')"), ", "));
    const std::string insertion = fmt::format("INSERT INTO {} VALUES ({})", table, marks);
    sqlite3_stmt* prepared = nullptr;
    sqlite3_prepare_v2(handle_.get(), insertion.c_str(), -1, &prepared, nullptr);
    const Statement statement(prepared, sqlite3_finalize);
    for (int position = 0; const std::string& cell : row) {
        // Parameters count from 1. With SQLITE_STATIC the bytes are used in place, which works
        // because `row` outlives the statement.
        sqlite3_bind_text(prepared, ++position, cell.data(), static_cast<int>(cell.size()), SQLITE_STATIC);
    }
    base::require(sqlite3_step(prepared) == SQLITE_DONE, "{} in: {}", sqlite3_errmsg(handle_.get()), insertion);
}

Database::Rows Database::select(std::string_view query) const {
    sqlite3_stmt* prepared = nullptr;
    sqlite3_prepare_v2(handle_.get(), query.data(), static_cast<int>(query.size()), &prepared, nullptr);
    const Statement statement(prepared, sqlite3_finalize);
    base::require(statement, "{} in: {}", sqlite3_errmsg(handle_.get()), query);

    Rows rows;
    // Null for an expression such as upper(Name), which leaves `source` empty.
    if (const char* table = sqlite3_column_table_name(prepared, 0)) {
        rows.source = fmt::format("{}.{}", table, sqlite3_column_origin_name(prepared, 0));
    }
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

// Compares as text, since select hands out text, and doubles quotes: it's is sought as 'it''s'.
// Among equal cells the highest rowid wins. A NULL cell matches nothing.
std::string Database::originOf(std::string_view column, std::string_view cell, std::string_view text) const {
    const std::string_view table = column.substr(0, column.find('.'));
    const std::string found =
        fmt::format("SELECT rowid FROM {} WHERE CAST({} AS TEXT) = '{}' ORDER BY rowid DESC LIMIT 1", table, column,
                    replaceAll(cell, "'", "''"));
    const Rows rows = select(found);
    return rows.empty() ? "" : origins_.find(table, std::stoll(rows[0][0]), text);
}

std::string Database::serialise() const {
    sqlite3_int64 size = 0;
    const std::unique_ptr<unsigned char, void (*)(void*)> bytes(sqlite3_serialize(handle_.get(), "main", &size, 0),
                                                                sqlite3_free);
    return bytes ? std::string(reinterpret_cast<const char*>(bytes.get()), size) : std::string();
}

}  // namespace bake
