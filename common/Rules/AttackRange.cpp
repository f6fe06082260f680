/*
 * Reads the offsets that make up a unit's attack range and turns offsets into map tiles. Text goes
 * through `parseOffset` entry by entry, `AttackRange::parse` fills in a default range when nothing
 * readable is left, and `tableReset` then puts the squares into the order in which they are tried.
 * Offsets are kept as seen facing right; `getRect` mirrors them for the other heading.
 */
#include "common/Rules/AttackRange.h"

#include <algorithm>
#include <array>

#include "common/Data/ParseNumber.h"
#include "common/Data/Tool.h"

namespace salient {
namespace {

constexpr int kMonsterReach = 2;
constexpr int kTroopReach = 4;
/// How many rows a unit sees above and below its own, for its own column and each one ahead.
constexpr std::array kSightRows{3, 2, 2, 2, 1};

std::optional<RangeOffset> parseOffset(std::string_view text) {
    const auto fields = Tool::stringSplit(Tool::StringReomve(text, ' '), ',');
    if (fields.size() < 2) return std::nullopt;
    const auto dx = parseNumber<int>(fields[0]);
    const auto dy = parseNumber<int>(fields[1]);
    return dx && dy ? std::optional(RangeOffset{*dx, *dy}) : std::nullopt;
}

void tableReset(AttackRange& range) {
    // Offsets compare by `dx` first and then by `dy`, so descending order runs from far to near.
    // With (1,0), (2,0), (3,0) and (1,0) preferred, sorting gives 3, 2, 1 and the swap 1, 2, 3. A
    // preferred square outside the range changes nothing.
    std::ranges::sort(range.atkRect, std::greater{});
    for (RangeOffset& offset : range.atkRect) {
        if (offset == range.goodPoint) std::swap(offset, range.atkRect.front());
    }
}

}  // namespace

std::vector<RangeOffset> parseOffsets(std::string_view text) {
    std::vector<RangeOffset> offsets;
    for (const std::string& entry : Tool::stringSplit(text, '|')) {
        if (const auto offset = parseOffset(entry)) offsets.push_back(*offset);
    }
    return offsets;
}

std::vector<Tile> getRect(std::span<const RangeOffset> offsets, Tile tile, Heading heading) {
    std::vector<Tile> tiles;
    // Only columns are mirrored: from tile (5,2), the offset (2,1) names (7,3) facing right and
    // (3,3) facing left.
    for (const auto& [dx, dy] : offsets) tiles.push_back({tile.x + (heading == Heading::Left ? -dx : dx), tile.y + dy});
    return tiles;
}

std::span<const RangeOffset> lookRect() {
    static const std::vector<RangeOffset> kSight = [] {
        std::vector<RangeOffset> sight;
        int dx = 0;
        for (const int rows : kSightRows) {
            for (int dy = -rows; dy <= rows; ++dy) sight.push_back({dx, dy});
            ++dx;
        }
        return sight;
    }();
    return kSight;
}

AttackRange AttackRange::parse(std::string_view attackRange, std::string_view attackDamageRatio, bool isMonster) {
    AttackRange range{parseOffsets(attackRange), parseOffset(attackDamageRatio.substr(0, attackDamageRatio.find('#')))};
    if (range.atkRect.empty()) {
        for (int dx = 1; dx <= (isMonster ? kMonsterReach : kTroopReach); ++dx) range.atkRect.push_back({dx, 0});
    }
    tableReset(range);
    return range;
}

}  // namespace salient
