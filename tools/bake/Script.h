#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "tools/bake/Sources.h"

namespace bake {

using Options = std::map<std::string, std::string, std::less<>>;

/// A line of a manifest, a recipe or the palette, with the lines that are indented below it.
struct Line {
    std::string origin;  ///< File and line number.
    std::vector<std::string> words;
    std::vector<Line> body;
};

/// The outermost lines of a file, without comments and blank lines.
std::vector<Line> readScript(const Source& source);

/// A line's words, sorted into the plain ones and those of the form NAME=VALUE.
struct Arguments {
    explicit Arguments(const std::vector<std::string>& all);

    /// Removes an option and returns its value.
    std::optional<std::string> take(std::string_view name);
    double takeNumber(std::string_view name, double fallback);
    /// Throws if an option has not been taken.
    void requireNoOptions() const;

    std::vector<std::string> words;
    Options options;
};

}  // namespace bake
