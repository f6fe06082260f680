/*
 * Loads id and chance pairs from map rows into one table and draws at most one id from it. The
 * entries stay sorted from the smallest chance up, which the running sum in the roll relies on.
 */
#include "common/Rules/ChanceTable.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"

namespace salient {

ChanceTable ChanceTable::ofPickups(int group) {
    return ofGroup("MapFunction02", group);
}

ChanceTable ChanceTable::ofEnemies(int group) {
    return ofGroup("MapFunction03", group);
}

ChanceTable ChanceTable::ofGroup(std::string_view table, int group) {
    ChanceTable candidates;
    for (const Row* row : DataManager::getDataInsertTable(table, "itemID", group)) {
        candidates.add(row->text("list"), row->text("random"));
    }
    return candidates;
}

void ChanceTable::add(std::string_view ids, std::string_view chances) {
    const auto idList = Tool::stringSplit(ids, '|');
    const auto chanceList = Tool::stringSplit(chances, '|');
    for (std::size_t i = 0; i < std::min(idList.size(), chanceList.size()); ++i) {
        // The length check and the skipped empty id leave positions alone, so later ids keep their
        // own chances.
        if (!idList[i].empty()) entries_.push_back({Tool::toInt(idList[i]), Tool::ston(chanceList[i])});
    }
    std::ranges::stable_sort(entries_, {}, &Entry::pro);
}

std::vector<int> ChanceTable::ids() const {
    std::vector<int> ids;
    for (const Entry& entry : entries_) ids.push_back(entry.id);
    return ids;
}

// With chances 10 and 30, rolls 0 to 9 give the first, 10 to 39 the second, and 40 to 100 nothing.
std::optional<int> ChanceTable::roll(const Dice& dice) const {
    const int rolled = dice(0, 100);
    double sum = 0;
    for (const auto& [id, pro] : entries_) {
        sum += pro;
        if (sum > rolled) return id;
    }
    return std::nullopt;
}

}  // namespace salient
