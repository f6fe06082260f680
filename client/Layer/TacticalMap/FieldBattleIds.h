#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <string>

#include "common/Data/Tool.h"

// A field battle has one map for players of every level: its ids carry the level as two of their digits.
namespace salient {

/// The first digits of an id, then the level, then `ending`.
inline int idAtLevel(int id, std::size_t digitsKept, int level, std::string_view ending = {}) {
    constexpr int kHighestLevel = 99;
    const std::string stem = std::to_string(id).substr(0, digitsKept);
    return Tool::toInt(fmt::format("{}{:02}{}", stem, std::min(level, kHighestLevel), ending));
}

/// An enemy of the map or, with `isBoss`, the fuel-out boss and its army.
inline int mostIdToLevel(int id, bool isBoss, int level) {
    return isBoss ? idAtLevel(id, 4, level) : idAtLevel(id, 3, level, "0");
}

/// Any other pickup than the mines 601 to 699 stays what it is.
inline int mineIdToLevel(int id, int level) {
    return id > 600 && id < 700 ? idAtLevel(id, 1, level) : id;
}

}  // namespace salient
