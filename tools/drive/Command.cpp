/*
 * Keeps the table of script commands and cuts script lines into words. Constructing a Command
 * enters it under its name, find looks it up, and its handler gets the remaining words as Args,
 * whose accessors throw on a missing or malformed one.
 */
#include "tools/drive/Command.h"

#include <charconv>
#include <iomanip>
#include <map>
#include <sstream>

#include "base/Error.h"

namespace drive {
namespace {

std::map<std::string_view, const Command*>& commands() {
    // Made on first use, so commands defined at namespace scope in other sources can register
    // whatever the order of initialisation. Keys are views, so the names must outlive the table.
    static std::map<std::string_view, const Command*> all;
    return all;
}

}  // namespace

Args Args::split(std::string_view line) {
    Args args;
    std::istringstream stream{std::string(line)};
    // The line `say "a b" // x` gives the words say and a b.
    for (std::string word; stream >> std::quoted(word) && !word.starts_with("//");) args.words_.push_back(word);
    return args;
}

const std::string& Args::text(std::size_t index) const {
    base::require(index < size(), "word {} is missing", index + 1);
    return words_[index];
}

double Args::number(std::size_t index) const {
    const std::string_view word = text(index);
    double value = 0;
    const auto [end, error] = std::from_chars(word.begin(), word.end(), value);
    // The whole word has to be used up: "5s" parses as 5 but is refused.
    base::require(error == std::errc{} && end == word.end(), "\"{}\" is not a number", word);
    return value;
}

Args Args::from(std::size_t index) const {
    Args rest;
    rest.words_.assign(words_.begin() + static_cast<std::ptrdiff_t>(std::min(index, size())), words_.end());
    return rest;
}

Command::Command(std::string_view name, std::string_view usage, Handler handler)
    : usage(usage), handler(std::move(handler)) {
    base::require(commands().emplace(name, this).second, "the command \"{}\" is defined twice", name);
}

const Command& Command::find(std::string_view name) {
    const auto found = commands().find(name);
    base::require(found != commands().end(), "there is no command \"{}\"", name);
    return *found->second;
}

std::string Command::help() {
    std::string text;
    for (const auto& [name, command] : commands()) text += fmt::format("  {} {}\n", name, command->usage);
    return text;
}

}  // namespace drive
