/*
 * Pairs two parallel "|" lists of a stage's row, ids and counts, into materials.
 */
#include "common/Data/AdvancePrice.h"

#include "common/Data/Tool.h"

namespace salient::Tool {

std::vector<Material> advanceMaterials(const Row& stage) {
    const std::vector<std::string> counts = stringSplit(stage.text("needGoodsCount"), '|');
    std::vector<Material> items;
    std::size_t place = 0;
    for (const std::string& id : stringSplit(stage.text("needGoodsTempID"), '|')) {
        // An id beyond the end of the counts gets 0.
        const int num = place < counts.size() ? toInt(counts[place]) : 0;
        // The id 0 stands for nothing.
        if (toInt(id) != 0) items.push_back({toInt(id), num});
        // Skipped ids use up a place too: ids "5|0|7" with counts "2|9|4" give 5 twice and 7 four
        // times.
        ++place;
    }
    return items;
}

}  // namespace salient::Tool
