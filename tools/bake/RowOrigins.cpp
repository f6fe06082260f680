/*
 * Keeps the text of the template files along with a log of which statement wrote which row, and
 * turns both into "file:line" places. Calls must come in the order beginFile, beginStatement,
 * wrote, since each one refers to the newest entry of the one before. Later lookups scan the SQL
 * lightly to match the n-th row written with the n-th row of a VALUES list. Where that match
 * fails, they settle for the statement or for an earlier list.
 */
#include "tools/bake/RowOrigins.h"

#include <fmt/format.h>

#include <cctype>
#include <ranges>

#include "tools/bake/Text.h"

namespace bake {
namespace {

constexpr std::size_t kNowhere = std::string_view::npos;

bool isWordPart(char c) {
    return std::isalnum(static_cast<unsigned char>(c)) || c == '_';
}

/// Where the quoted text or the comment that begins at `from` ends; `from` if none does.
std::size_t skipOpaque(std::string_view sql, std::size_t from) {
    // A doubled quote needs no special case: 'it''s' is skipped as two quoted texts, one right
    // after the other. An unclosed one reaches to the end.
    if (sql[from] == '\'' || sql[from] == '"') {
        const std::size_t quote = sql.find(sql[from], from + 1);
        return quote == kNowhere ? sql.size() : quote + 1;
    }
    if (sql.substr(from, 2) == "--") return std::min(sql.find('\n', from), sql.size());
    return from;
}

/// Where each row begins in a statement's first list of VALUES, unless that is not the whole of what it writes.
std::vector<std::size_t> writtenRows(std::string_view statement) {
    constexpr std::string_view kValues = "VALUES";
    std::vector<std::size_t> rows;
    int depth = 0;
    bool isInList = false;
    for (std::size_t at = 0; at < statement.size();) {
        if (const std::size_t end = skipOpaque(statement, at); end > at) {
            at = end;
            continue;
        }
        const char c = statement[at];
        // In "INSERT INTO T (a) VALUES (1), (2)" the column list comes before VALUES and is passed
        // over, so the result is 25 and 30. Brackets inside a row have a depth above 0 and do not
        // count.
        if (isInList && depth == 0 && c == '(') rows.push_back(at);
        if (c == '(') ++depth;
        if (c == ')') --depth;
        isInList = isInList || (depth == 0 && statement.substr(at, kValues.size()) == kValues);
        ++at;
    }
    return rows;
}

// Finds whole words, so "mail" is not found in "mailbox" or "e_mail".
std::size_t findWord(std::string_view text, std::string_view word) {
    if (word.empty()) return kNowhere;
    for (std::size_t at = text.find(word); at != kNowhere; at = text.find(word, at + 1)) {
        const std::size_t end = at + word.size();
        if ((at == 0 || !isWordPart(text[at - 1])) && (end == text.size() || !isWordPart(text[end]))) return at;
    }
    return kNowhere;
}

/// Where a list has the text: a number is too common to mean the right thing anywhere but at the beginning of a row.
std::size_t findListed(std::string_view file, std::string_view text) {
    // The search for a number runs backwards and gives the nearest earlier row: 12 finds the last
    // "(12," but not "(112,".
    return tryNumber(text) ? file.rfind(fmt::format("({},", text)) : findWord(file, text);
}

}  // namespace

void RowOrigins::beginFile(const Source& file, std::string text) {
    files_.push_back({file.origin, std::move(text)});
}

void RowOrigins::beginStatement(std::size_t offset, std::size_t end) {
    statements_.push_back({files_.size() - 1, offset, end, 0});
}

void RowOrigins::wrote(std::string_view table, std::int64_t row) {
    auto known = writings_.find(table);
    if (known == writings_.end()) known = writings_.emplace(table, std::vector<Writing>()).first;
    // The count before the increment is the row's index, so the first row gets 0.
    known->second.push_back({row, statements_.size() - 1, statements_.back().rows++});
}

std::string RowOrigins::place(std::size_t file, std::size_t offset) const {
    return fmt::format("{}:{}", files_[file].name, lineAt(files_[file].text, offset));
}

std::string RowOrigins::at(std::size_t offset) const {
    return place(files_.size() - 1, offset);
}

std::string RowOrigins::atFailure() const {
    const Statement& last = statements_.back();
    const auto rows = writtenRows(std::string_view(files_.back().text).substr(last.begin, last.end - last.begin));
    // After two rows have been written, the third is the one that failed, which is rows[2].
    // Without such a row the place is the beginning of the statement.
    return at(last.begin + (last.rows < rows.size() ? rows[last.rows] : 0));
}

std::string RowOrigins::find(std::string_view table, std::int64_t row, std::string_view text) const {
    const auto known = writings_.find(table);
    if (known == writings_.end()) return "";
    std::string first;
    // The newest writing comes first, so an update is preferred to the insertion before it if it
    // contains the text.
    for (const Writing& writing : known->second | std::views::reverse) {
        if (writing.row != row) continue;
        const Statement& statement = statements_[writing.statement];
        const std::string_view file = files_[statement.file].text;
        std::string_view part = file.substr(statement.begin, statement.end - statement.begin);
        std::size_t begin = statement.begin;
        // Indexes fit the list only if both counts agree. A bracket after the list, as in ON
        // CONFLICT (a), adds to the count, and then the whole statement is searched.
        if (const auto rows = writtenRows(part); rows.size() == statement.rows) {
            const std::size_t next = writing.index + 1 < rows.size() ? rows[writing.index + 1] : part.size();
            begin += rows[writing.index];
            part = part.substr(rows[writing.index], next - rows[writing.index]);
        }
        const std::size_t word = findWord(part, text);
        if (word != kNowhere) return place(statement.file, begin + word);
        // What is selected from a list is told by the list, which stands before it.
        const std::size_t listed = findListed(file.substr(0, statement.begin), text);
        // Overwritten in each round, so if no writing contains the text, the oldest one decides.
        first = place(statement.file, listed == kNowhere ? begin : listed);
    }
    return first;
}

}  // namespace bake
