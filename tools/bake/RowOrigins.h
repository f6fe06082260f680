#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "tools/bake/Sources.h"

namespace bake {

/// Remembers which statement wrote each row of the templates, so that a fault in one can be told with its file and
/// line.
class RowOrigins {
public:
    void beginFile(const Source& file, std::string text);
    /// What is written from now on is the work of the statement that begins at `offset` and ends before `end`.
    void beginStatement(std::size_t offset, std::size_t end);
    void wrote(std::string_view table, std::int64_t row);

    /// The place in the present file, such as "templates/50_post.sql:32".
    std::string at(std::size_t offset) const;
    /// That of the row which the present statement failed to write.
    std::string atFailure() const;
    /// That of a row, as near as can be to where `text` stands in it. Empty if no statement wrote such a row.
    std::string find(std::string_view table, std::int64_t row, std::string_view text) const;

private:
    struct File {
        std::string name;
        std::string text;
    };
    struct Statement {
        std::size_t file;
        std::size_t begin;
        std::size_t end;
        std::size_t rows;  ///< How many it wrote.
    };
    struct Writing {
        std::int64_t row;
        std::size_t statement;
        std::size_t index;  ///< Among the statement's rows.
    };

    std::string place(std::size_t file, std::size_t offset) const;

    std::vector<File> files_;
    std::vector<Statement> statements_;
    std::map<std::string, std::vector<Writing>, std::less<>> writings_;  ///< By table, the oldest first.
};

}  // namespace bake
