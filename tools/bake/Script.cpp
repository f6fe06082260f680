/*
 * Parses the indented line format into a tree of lines, and sorts a line's words into plain ones
 * and options. Callers take the options they know out of Arguments, and requireNoOptions then
 * rejects what is left.
 */
#include "tools/bake/Script.h"

#include <algorithm>
#include <cctype>

#include "tools/bake/Text.h"
#include "tools/bake/Work.h"

namespace bake {
namespace {

/// A "#" inside a line starts a comment only before a space, because colours begin with one too.
std::string_view withoutComment(std::string_view line) {
    const auto first = line.find_first_not_of(' ');
    if (first != line.npos && line[first] == '#') return {};
    return line.substr(0, line.find(" # "));
}

bool isOptionName(std::string_view text) {
    return !text.empty() && std::ranges::all_of(text, [](unsigned char c) { return std::isalnum(c) || c == '_'; });
}

}  // namespace

std::vector<Line> readScript(const Source& source) {
    struct OpenLine {
        std::size_t indent;
        Line* line;
    };
    std::vector<Line> outermost;
    // The chain of lines that the next one may belong to. Its pointers stay valid, because a line
    // is popped before anything is added to the vector that holds it.
    std::vector<OpenLine> open;
    int number = 0;
    std::string begun;
    for (const std::string& piece : split(source.read(), '\n')) {
        Line line{.origin = fmt::format("{}:{}", source.origin, ++number)};
        if (piece.ends_with('\\')) {
            begun += piece.substr(0, piece.size() - 1);
            continue;
        }
        const std::string text = std::exchange(begun, {}) + piece;
        line.words = within(line.origin, [&] { return splitWords(withoutComment(text)); });
        // Skipped before the indent is looked at, so a blank line or a comment does not end a
        // block.
        if (line.words.empty()) continue;

        const std::size_t indent = text.find_first_not_of(" \t");
        while (!open.empty() && open.back().indent >= indent) open.pop_back();
        // With indents 0, 2, 4, 2 the last line pops two and joins the body of the first.
        std::vector<Line>& siblings = open.empty() ? outermost : open.back().line->body;
        open.push_back({indent, &siblings.emplace_back(std::move(line))});
    }
    return outermost;
}

Arguments::Arguments(const std::vector<std::string>& all) {
    for (const std::string& word : all) {
        const auto equals = word.find('=');
        // The first "=" divides, so a=b=c gives a the value b=c. A repeated option keeps its last
        // value.
        if (equals != word.npos && isOptionName(word.substr(0, equals))) {
            options[word.substr(0, equals)] = word.substr(equals + 1);
        } else {
            words.push_back(word);
        }
    }
}

std::optional<std::string> Arguments::take(std::string_view name) {
    const auto found = options.find(name);
    if (found == options.end()) return std::nullopt;
    return std::move(options.extract(found).mapped());
}

double Arguments::takeNumber(std::string_view name, double fallback) {
    // The fallback is for a missing option; a value that is no number throws.
    const auto text = take(name);
    return text ? toNumber(*text) : fallback;
}

void Arguments::requireNoOptions() const {
    if (!options.empty()) base::fail("there is no option \"{}\"", options.begin()->first);
}

}  // namespace bake
