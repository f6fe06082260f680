/*
 * Answers row lookups from tables loaded whole out of SQLite. find() takes the table from tables_,
 * loading it through run() the first time; the table then picks or builds an index over the
 * condition columns and looks up one joined text key. select() goes straight to run() and caches
 * nothing. Both hold mutex_ for the whole call, because even a lookup may add a table or an index
 * and rewrites a shared key buffer. The private methods rely on that lock being held.
 */
#include "common/Data/TemplateDatabase.h"

#include <sqlite3.h>

#include <algorithm>
#include <deque>

#include "base/Error.h"
#include "base/Log.h"

namespace salient {
namespace {

/// Ends each value of an index key. No cell holds it, so two different lists of values never give one key.
constexpr char kValueEnd = '\0';

struct Finalizer {
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
};

bool isIdentifier(std::string_view name) {
    return !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_'; });
}

// A NULL cell becomes the empty text. Copying from a C string stops at the first zero byte, which
// is what keeps kValueEnd out of every cell.
std::string cellText(sqlite3_stmt* statement, int column) {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    return text ? text : "";
}

/// Gathers the texts of one result, each once.
class TextPool {
public:
    // The current size is the place that a new text will take; a known text keeps its old one. The
    // cells "0", "5", "0" get the places 0, 1, 0.
    std::uint32_t placeOf(std::string text) {
        const auto [entry, isNew] = places_.try_emplace(std::move(text), texts_->size());
        if (isNew) texts_->push_back(entry->first);
        return entry->second;
    }

    std::shared_ptr<const Row::Texts> texts() const { return texts_; }

private:
    std::shared_ptr<Row::Texts> texts_ = std::make_shared<Row::Texts>();
    std::unordered_map<std::string, std::uint32_t> places_;
};

}  // namespace

class TemplateDatabase::Table {
public:
    explicit Table(Result content) : content_(std::move(content)) {
        // The pointers are taken from the member, after the move, and would dangle if
        // content_.rows grew later.
        for (const Row& row : content_.rows) all_.push_back(&row);
    }

    const Rows& find(std::span<const Condition> conditions) {
        // Static, because the caller receives a reference to it.
        static const Rows none;
        if (conditions.empty()) return all_;

        const Index& index = indexFor(conditions);
        key_.clear();
        // The values 1 and 23 would join to the same "123" as 12 and 3 if nothing ended each one.
        // buildIndex must join its cells in exactly this way.
        for (const Condition& condition : conditions) key_.append(condition.value.text()).push_back(kValueEnd);
        const auto found = index.rows.find(key_);
        return found == index.rows.end() ? none : found->second;
    }

private:
    struct Index {
        std::vector<std::string> columns;
        std::unordered_map<std::string, Rows> rows;
    };

    const Index& indexFor(std::span<const Condition> conditions) {
        for (const Index& index : indexes_) {
            // Number and order of the columns both count: a search by two columns in swapped order
            // gets an index of its own.
            if (std::ranges::equal(index.columns, conditions, SqlName{}, {}, &Condition::column)) return index;
        }
        // The index is complete before it is stored, so an unknown column throws without leaving a
        // partial one behind.
        return indexes_.emplace_back(buildIndex(conditions));
    }

    Index buildIndex(std::span<const Condition> conditions) const {
        Index index;
        std::vector<std::size_t> positions;
        for (const Condition& condition : conditions) {
            positions.push_back(content_.columns->positionOf(condition.column));
            index.columns.emplace_back(condition.column);
        }
        // Walking all_ from front to back keeps each group of rows in table order.
        for (const Row* row : all_) {
            std::string key;
            for (std::size_t position : positions) key.append(row->cell(position)).push_back(kValueEnd);
            index.rows[key].push_back(row);
        }
        return index;
    }

    Result content_;
    Rows all_;
    // A deque leaves its elements in place when it grows at the end, so references into earlier
    // indexes stay valid.
    std::deque<Index> indexes_;
    std::string key_;  // Reused, so that a lookup allocates nothing.
};

void TemplateDatabase::Closer::operator()(sqlite3* connection) const {
    sqlite3_close(connection);
}

TemplateDatabase::TemplateDatabase(std::filesystem::path file) : file_(std::move(file)) {
    sqlite3* connection = nullptr;
    int status = sqlite3_open_v2(file_.c_str(), &connection, SQLITE_OPEN_READONLY, nullptr);
    // SQLite can return a connection even when opening fails, and that one must be closed too, so
    // it gets its owner before the status is checked.
    connection_.reset(connection);
    // Opening does not read the file; a damaged one shows only at the first statement.
    if (status == SQLITE_OK) status = sqlite3_exec(connection, "SELECT 1 FROM sqlite_master", {}, {}, {});
    base::require(status == SQLITE_OK, "cannot open the template database {}: {}", file_.string(),
                  sqlite3_errstr(status));
    // A table is read once and kept as rows, so its pages need not be kept as well.
    sqlite3_exec(connection, "PRAGMA cache_size = 16", {}, {}, {});
}

// Defaulted here because destroying tables_ needs the complete Table.
TemplateDatabase::~TemplateDatabase() = default;

const Rows& TemplateDatabase::find(std::string_view table, std::span<const Condition> conditions) {
    const std::lock_guard lock(mutex_);
    return tableNamed(table).find(conditions);
}

// The returned rows share ownership of their columns and texts, so they do not depend on the
// database staying alive.
std::vector<Row> TemplateDatabase::select(std::string_view statement, std::span<const Key> values) {
    const std::lock_guard lock(mutex_);
    return run(statement, statement, values).rows;
}

TemplateDatabase::Table& TemplateDatabase::tableNamed(std::string_view name) {
    if (const auto found = tables_.find(name); found != tables_.end()) return *found->second;

    // A table name cannot be bound as a parameter, so it is checked instead.
    base::require(isIdentifier(name), "'{}' is not the name of a table", name);
    // The table enters the map only after it has been read in full, so a failed load leaves no
    // entry and the next call tries again.
    auto table = std::make_unique<Table>(run(name, fmt::format("SELECT * FROM \"{}\"", name), {}));
    return *tables_.emplace(name, std::move(table)).first->second;
}

TemplateDatabase::Result TemplateDatabase::run(std::string_view source, std::string_view statement,
                                               std::span<const Key> values) {
    base::log("template query: {}", statement);
    const auto expect = [&](int status, int wanted) {
        base::require(status == wanted, "template database {}: {} in: {}", file_.string(),
                      sqlite3_errmsg(connection_.get()), statement);
    };

    sqlite3_stmt* query = nullptr;
    expect(sqlite3_prepare_v2(connection_.get(), statement.data(), static_cast<int>(statement.size()), &query, nullptr),
           SQLITE_OK);
    // Owns the statement from here on, so that a throw further down still finalizes it.
    const std::unique_ptr<sqlite3_stmt, Finalizer> finalizer(query);

    // SQLite reads an unbound parameter as NULL, so a missing value would otherwise change the
    // result without an error.
    base::require(sqlite3_bind_parameter_count(query) == std::ssize(values), "{} values do not fit: {}", values.size(),
                  statement);
    // SQLite counts parameters from 1.
    for (int parameter = 1; const Key& value : values) {
        const std::string text(value.text());
        // SQLITE_TRANSIENT makes SQLite copy the text, which is needed because this string dies at
        // the end of each pass.
        expect(sqlite3_bind_text(query, parameter++, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT),
               SQLITE_OK);
    }

    const int columnCount = sqlite3_column_count(query);
    std::vector<std::string> names;
    for (int column = 0; column < columnCount; ++column) names.emplace_back(sqlite3_column_name(query, column));
    Result result{std::make_shared<const Columns>(std::string(source), std::move(names)), {}};

    TextPool pool;
    int status = SQLITE_OK;
    while ((status = sqlite3_step(query)) == SQLITE_ROW) {
        std::vector<std::uint32_t> cells(columnCount);
        for (int column = 0; column < columnCount; ++column) cells[column] = pool.placeOf(cellText(query, column));
        // Rows can share the list while the pool still appends to it, since they hold places and
        // not addresses of texts.
        result.rows.emplace_back(result.columns, pool.texts(), std::move(cells));
    }
    // The loop also stops on an error; only SQLITE_DONE shows that the last row was reached.
    expect(status, SQLITE_DONE);
    result.rows.shrink_to_fit();
    return result;
}

}  // namespace salient
