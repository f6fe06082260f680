/*
 * Finds column positions by name without regard to ASCII case. `SqlName` serves as both hash and
 * equality of the map, so its two operators must fold letters alike; `Columns` fills that map
 * once, in its constructor.
 */
#include "common/Data/Columns.h"

#include <algorithm>

#include "base/Error.h"

namespace salient {
namespace {

constexpr char lowered(char letter) {
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
}

}  // namespace

std::size_t SqlName::operator()(std::string_view name) const {
    constexpr std::size_t kMultiplier = 31;
    std::size_t hash = 0;
    // Letters are folded before hashing, because names that compare equal must hash equal: "ab"
    // and "AB" both give 97 * 31 + 98 = 3105.
    for (char letter : name) hash = hash * kMultiplier + static_cast<unsigned char>(lowered(letter));
    return hash;
}

bool SqlName::operator()(std::string_view left, std::string_view right) const {
    return left == right || std::ranges::equal(left, right, {}, lowered, lowered);
}

Columns::Columns(std::string source, std::vector<std::string> names)
    : source_(std::move(source)), names_(std::move(names)) {
    // `emplace` keeps an existing entry, so of names that differ only in case the first one's
    // position is found.
    for (std::size_t position = 0; position < names_.size(); ++position) positions_.emplace(names_[position], position);
}

std::optional<std::size_t> Columns::find(std::string_view name) const {
    const auto found = positions_.find(name);
    if (found == positions_.end()) return std::nullopt;
    return found->second;
}

std::size_t Columns::positionOf(std::string_view name) const {
    const auto position = find(name);
    base::require(position, "{} has no column {}", source_, name);
    return *position;
}

}  // namespace salient
