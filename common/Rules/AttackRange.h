#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "common/Rules/Grid.h"

namespace salient {

/// A square as a unit sees it: so many columns ahead and rows below.
struct RangeOffset {
    int dx = 0;
    int dy = 0;

    auto operator<=>(const RangeOffset&) const = default;
};

/// Reads "dx,dy|dx,dy", passing over entries that are not two numbers.
std::vector<RangeOffset> parseOffsets(std::string_view text);

/// The tiles that the offsets name for a unit on `tile`, in their order. Some may lie beyond the map.
std::vector<Tile> getRect(std::span<const RangeOffset> offsets, Tile tile, Heading heading = Heading::Right);

/// The squares on which every unit lifts the fog.
std::span<const RangeOffset> lookRect();

/// The squares that a unit can attack on the tactical map.
struct AttackRange {
    /// From the columns `attackRange` and `attackDamageRatio`. Without offsets the range is straight ahead: two squares
    /// for a monster, four for a troop.
    static AttackRange parse(std::string_view attackRange, std::string_view attackDamageRatio, bool isMonster);

    /// In the order in which they are tried: the preferred one, then from far to near and from below to above, except
    /// that the farthest has changed places with the preferred one.
    std::vector<RangeOffset> atkRect;
    std::optional<RangeOffset> goodPoint;
};

}  // namespace salient
