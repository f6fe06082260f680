/*
 * Opens the database, checks it and creates its tables; the other methods then work through
 * `query`, which binds values as text, takes one step and returns the first cell. Result codes
 * that blame the file become a `SaveError` through `failure`, while a wrong statement or a broken
 * constraint fails `base::require`. Writes that belong together need a `Transaction` around them,
 * which rolls back on destruction unless it was committed. Transactions share one connection and
 * cannot nest, since a second BEGIN is an error in SQLite.
 */
#include "server/Frame/Store.h"

#include <sqlite3.h>

#include <algorithm>
#include <cerrno>

#include "base/Error.h"
#include "server/Frame/Secrets.h"

namespace salient::server {
namespace {

// With a write-ahead log, a commit survives the death of the process without waiting for the disk.
constexpr const char* kSchema = R"(
    PRAGMA journal_mode = WAL;
    PRAGMA synchronous = NORMAL;
    PRAGMA busy_timeout = 2000;
    CREATE TABLE IF NOT EXISTS identities (hash TEXT PRIMARY KEY, user TEXT NOT NULL);
    CREATE TABLE IF NOT EXISTS tokens (serial INTEGER PRIMARY KEY, hash TEXT UNIQUE NOT NULL, user TEXT NOT NULL);
    CREATE TABLE IF NOT EXISTS roles (id INTEGER PRIMARY KEY, user TEXT NOT NULL, zone INTEGER NOT NULL,
                                      name TEXT NOT NULL, UNIQUE (user, zone), UNIQUE (name, zone));
    CREATE TABLE IF NOT EXISTS documents (owner INTEGER, key TEXT, json TEXT NOT NULL, PRIMARY KEY (owner, key));
)";

/// Role ids start well above the zones' ids, with which they share the owners of documents.
constexpr std::string_view kFirstRoleId = "100001";
// A text because `query` binds only texts; SQLite turns it into the number that OFFSET needs.
constexpr std::string_view kTokensPerUser = "8";

/// What may keep a file from being used, and is not the file's own fault.
struct Trouble {
    int status;
    std::string_view tip;
    std::string_view advice;
};
// `failure` reports a code that is not listed here as a damaged save.
constexpr Trouble kTroubles[] = {
    {SQLITE_FULL, "磁盘空间不足，无法保存游戏", "cannot be written, because its disk is full. Make room there."},
    {SQLITE_READONLY, "存档文件不可写入，无法保存游戏", "cannot be written. Change its permissions, or the folder's."},
    {SQLITE_CANTOPEN, "存档文件无法打开", "cannot be opened. See to it that its folder is there and can be written."},
    {SQLITE_BUSY, "存档正被另一个程序使用", "is in use by another program. Close that one first."},
};

/// Readies the file for use, or leaves it as it is. Returns a result code of SQLite.
int prepare(sqlite3* database) {
    // Closing would otherwise move the write-ahead log into a damaged file.
    sqlite3_db_config(database, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    std::string verdict;
    const auto read = [](void* text, int, char** cells, char**) {
        *static_cast<std::string*>(text) = cells[0];
        return 0;
    };
    // Damage is reported as a row of text and not as a result code, so the verdict has to be
    // compared with "ok". The 1 ends the check at the first problem.
    int status = sqlite3_exec(database, "PRAGMA quick_check(1)", read, &verdict, nullptr);
    if (status == SQLITE_OK && verdict != "ok") status = SQLITE_CORRUPT;
    // SQLite opens a write-protected file for reading without an error, so this has to be asked.
    if (status == SQLITE_OK && sqlite3_db_readonly(database, "main") == 1) status = SQLITE_READONLY;
    // The first write to the file, reached only after it has proved sound and writable.
    if (status == SQLITE_OK) status = sqlite3_exec(database, kSchema, nullptr, nullptr, nullptr);
    if (status == SQLITE_OK) sqlite3_db_config(database, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 0, nullptr);
    return status;
}

}  // namespace

Store::Store(const std::filesystem::path& file) : file_(file), database_(nullptr, sqlite3_close) {
    std::error_code ignored;  // A folder that cannot be made shows as a file that cannot be opened.
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), ignored);
    sqlite3* database = nullptr;
    int status = sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &database);
    // SQLite usually hands out a handle even if opening failed. Owning it first lets `failure`
    // read the system's error from it, and closes it when the constructor throws.
    database_.reset(database);
    if (status == SQLITE_OK) status = prepare(database);
    if (status != SQLITE_OK) throw failure(status);
}

SaveError Store::failure(int status) const {
    // A full disk can surface under another result code, so the system's error number goes first.
    if (sqlite3_system_errno(database_.get()) == ENOSPC) status = SQLITE_FULL;
    const auto* trouble = std::ranges::find(kTroubles, status, &Trouble::status);
    if (trouble != std::end(kTroubles)) {
        return {trouble->tip, fmt::format("The saved game {} {}", file_, trouble->advice)};
    }
    return {kDamagedSave,
            fmt::format("The saved game {0} cannot be used, and has been left as it is: {1}. Move it away, "
                        "together with {0}-wal if there is one; then put a copy back in its place, or "
                        "begin anew.",
                        file_, sqlite3_errstr(status))};
}

Store::Transaction::Transaction(Store& store) : store_(store) {
    // IMMEDIATE takes the write lock now. Another program that holds it is met here, after a wait
    // of up to 2000 ms, and not halfway through the writes.
    store_.query("BEGIN IMMEDIATE");
}

Store::Transaction::~Transaction() {
    sqlite3* database = store_.database_.get();
    // Autocommit is back on after a commit, or when SQLite has rolled back by itself. `query`
    // could throw, which a destructor must not do, so this calls SQLite directly and ignores the
    // result.
    if (!sqlite3_get_autocommit(database)) sqlite3_exec(database, "ROLLBACK", nullptr, nullptr, nullptr);
}

void Store::Transaction::commit() {
    store_.query("COMMIT");
}

std::string Store::userFor(std::string_view identity) {
    if (auto user = query("SELECT user FROM identities WHERE hash = ?", {sha256(identity)})) return *user;
    // With four identities stored, the next one becomes "user5". The names stay distinct only as
    // long as no identity is deleted.
    const std::string user = "user" + *query("SELECT COUNT(*) + 1 FROM identities");
    query("INSERT INTO identities VALUES (?, ?)", {sha256(identity), user});
    return user;
}

std::string Store::issueToken(std::string_view user) {
    const std::string token = randomToken();
    query("INSERT INTO tokens (hash, user) VALUES (?, ?)", {sha256(token), user});
    // Keeps the user's newest tokens by serial: the ninth deletes the first. SQLite accepts OFFSET
    // only after a LIMIT, and -1 means no limit.
    query(
        "DELETE FROM tokens WHERE serial IN "
        "(SELECT serial FROM tokens WHERE user = ? ORDER BY serial DESC LIMIT -1 OFFSET ?)",
        {user, kTokensPerUser});
    return token;
}

std::optional<std::string> Store::userOfToken(std::string_view token) {
    return query("SELECT user FROM tokens WHERE hash = ?", {sha256(token)});
}

void Store::revokeTokens() {
    query("DELETE FROM tokens");
}

Id Store::findRole(std::string_view user, int zone) {
    const auto id = query("SELECT id FROM roles WHERE user = ? AND zone = ?", {user, std::to_string(zone)});
    return Id::parse(id.value_or("")).value();
}

int Store::zoneOf(Id roleID) {
    // A role that does not exist gives zone 0.
    return std::stoi(query("SELECT zone FROM roles WHERE id = ?", {roleID.text()}).value_or("0"));
}

bool Store::isNameTaken(std::string_view name, int zone) {
    return query("SELECT id FROM roles WHERE name = ? AND zone = ?", {name, std::to_string(zone)}).has_value();
}

Id Store::addRole(std::string_view user, int zone, std::string_view name) {
    // MAX yields one row even for an empty table, so the first role gets 100001 and the next
    // 100002. A name taken in the zone, or a second role of the user there, breaks a UNIQUE rule
    // and fails in `query`; rule both out beforehand.
    query("INSERT INTO roles SELECT IFNULL(MAX(id) + 1, ?), ?, ?, ? FROM roles",
          {kFirstRoleId, user, std::to_string(zone), name});
    return Id{sqlite3_last_insert_rowid(database_.get())};
}

std::optional<std::string> Store::readDocument(Id owner, std::string_view key) {
    return query("SELECT json FROM documents WHERE owner = ? AND key = ?", {owner.text(), key});
}

void Store::writeDocument(Id owner, std::string_view key, std::string_view text) {
    // Owner and key form the primary key, so an earlier text under both is replaced whole.
    query("REPLACE INTO documents VALUES (?, ?, ?)", {owner.text(), key, text});
}

std::optional<std::string> Store::query(const char* sql, std::initializer_list<std::string_view> values) {
    sqlite3_stmt* prepared = nullptr;
    int status = sqlite3_prepare_v2(database_.get(), sql, -1, &prepared, nullptr);
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared, sqlite3_finalize);
    int position = 0;
    for (const std::string_view value : values) {
        if (status != SQLITE_OK) break;
        // SQLITE_STATIC makes no copy: the values must outlive the step, as temporaries in the
        // caller's argument list do. Positions count from 1.
        status = sqlite3_bind_text(prepared, ++position, value.data(), static_cast<int>(value.size()), SQLITE_STATIC);
    }
    // One step completes a write that returns no rows; of a SELECT it fetches the first row, and
    // the others are dropped.
    if (status == SQLITE_OK) status = sqlite3_step(prepared);
    if (status == SQLITE_DONE) return std::nullopt;
    base::require(status != SQLITE_ERROR && status != SQLITE_CONSTRAINT, "a statement for the save file failed: {}",
                  sqlite3_errmsg(database_.get()));
    if (status != SQLITE_ROW) throw failure(status);
    // The text belongs to the statement, so it is copied before the statement is finalized. A NULL
    // cell would be a null pointer here, so select only what cannot be NULL.
    return reinterpret_cast<const char*>(sqlite3_column_text(prepared, 0));
}

}  // namespace salient::server
