/*
 * Parses the text forms of awards and materials. Lists are split at "|" and each entry at ",", and
 * `firstFields` turns the entry into a fixed number of integers, which the callers unpack by
 * position.
 */
#include "common/Data/Award.h"

#include <algorithm>

#include "common/Data/Tool.h"

namespace salient::Tool {
namespace {

// The array starts out as zeros, so a short entry leaves the rest 0, and fields past `Count` are
// ignored: "1,5" read as three fields gives 1, 5, 0.
template <std::size_t Count>
std::array<int, Count> firstFields(std::string_view entry) {
    std::array<int, Count> numbers{};
    const auto fields = stringSplit(entry, ',');
    for (std::size_t index = 0; index < std::min(Count, fields.size()); ++index) numbers[index] = toInt(fields[index]);
    return numbers;
}

}  // namespace

std::vector<Award> splitActivityAward(std::string_view awards) {
    std::vector<Award> items;
    for (const std::string& entry : stringSplit(awards, '|')) {
        if (!entry.empty()) items.push_back(splitGoods1(entry));
    }
    return items;
}

Award splitGoods1(std::string_view entry) {
    const auto [type, id, num] = firstFields<3>(entry);
    return {Constant::TYPETAB{type}, id, num};
}

Award splitGoods(std::string_view entry) {
    // The third field is read only to reach the fourth: "1,205,9,3" gives type 1, id 205 and num
    // 3.
    const auto [type, id, unused, num] = firstFields<4>(entry);
    return {Constant::TYPETAB{type}, id, num};
}

std::vector<Award> zipAwards(const std::vector<int>& types, const std::vector<int>& ids,
                             const std::vector<int>& counts) {
    std::vector<Award> awards;
    // Stopping at the shortest list keeps every index in range; the surplus of longer lists is
    // dropped.
    for (std::size_t i = 0; i < std::min({types.size(), ids.size(), counts.size()}); ++i) {
        awards.push_back({Constant::TYPETAB{types[i]}, ids[i], counts[i]});
    }
    return awards;
}

std::vector<Material> splitEquipMaterials(std::string_view materials) {
    std::vector<Material> items;
    for (const std::string& entry : stringSplit(materials, '|')) {
        const auto [id, num] = firstFields<2>(entry);
        // Empty entries are kept here, unlike in `splitActivityAward`, so the result has one
        // material for each entry of the split.
        items.push_back({id, num});
    }
    return items;
}

}  // namespace salient::Tool
