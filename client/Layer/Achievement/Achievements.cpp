/*
 * Turns the `ChengJiu` table and the player's records into the categories that the achievement
 * screen lists. `achievementCategories` walks the categories, has `achievementOf` join each row
 * with its record, and counts and sorts the results. The entries point to their table rows instead
 * of copying them, so the rows must outlive them.
 */
#include "client/Layer/Achievement/Achievements.h"

#include <algorithm>

#include "client/Global/Lookups.h"
#include "client/Global/Records.h"
#include "common/Data/Codes.h"
#include "common/Data/DataManager.h"

namespace salient {
namespace {

// The first field of `reward2`.
constexpr int kAttributeBonus = 1;
constexpr int kTroopReward = 2;
constexpr std::size_t kSecondRewardFields = 4;
constexpr double kThousandthsPerPercent = 10;

// A row counts its first condition if that is not zero, otherwise its second, and progress comes
// from the same one in the record. It is capped at the target: 12 of 10 shows as 10. Without a
// record the entry stays open at 0.
Achievement achievementOf(const Row& row, std::span<const AttainmentSnap> records) {
    const bool countsFirst = row.integer("conditionOne") != 0;
    Achievement entry{.row = &row, .target = row.integer(countsFirst ? "conditionOne" : "conditionTwo")};
    if (const AttainmentSnap* record = findRecord(records, &AttainmentSnap::tempID, entry.tempID())) {
        entry.progress = std::min(countsFirst ? record->conditionOne : record->conditionTwo, entry.target);
        if (record->finish == 1) entry.state = Achievement::State::Claimable;
        // Comes after the check of `finish`, so that a finished achievement whose reward was taken
        // ends as claimed.
        if (record->reward == 1) entry.state = Achievement::State::Claimed;
    }
    return entry;
}

}  // namespace

double Achievement::percent() const {
    // A target of 0 gives 0 instead of a division by zero; 3 of 8 gives 37.5.
    return target > 0 ? 100.0 * progress / target : 0;
}

std::string Achievement::secondReward() const {
    std::vector<int> fields = row->integers("reward2", ',');
    // Pads a short or empty field list with zeros, so that the indices below are valid. A kind of
    // 0 matches neither reward and ends as empty text.
    fields.resize(kSecondRewardFields);
    if (fields[0] == kAttributeBonus) {
        // The bonus is stored in thousandths: 25 reads as +2.5%.
        return fmt::format("{} +{}%", Tool::getPropertyDesByType(fields[1]), fields[2] / kThousandthsPerPercent);
    }
    if (fields[0] != kTroopReward) return {};
    const Row* troop = DataManager::getRoleProperty(fields[2]);
    const bool isFragment = fields[1] == static_cast<int>(Constant::TYPETAB::SUIPIAN);
    return fmt::format("{}{} x {}", troop ? troop->text("name") : "???", isFragment ? "[碎片]" : "", fields[3]);
}

bool AchievementCategory::hasClaimable() const {
    return findRecord(entries, &Achievement::state, Achievement::State::Claimable) != nullptr;
}

std::vector<AchievementCategory> achievementCategories(std::span<const AttainmentSnap> records) {
    std::vector<AchievementCategory> categories{{.name = "总览"}};
    for (const Row* kind : DataManager::getTempData("leixing")) {
        AchievementCategory category{.name = kind->text("conditionID")};
        // Taken anew for each category, because the `push_back` below may move the elements.
        AchievementCategory& overview = categories.front();
        for (const Row* row : DataManager::getDataInsertTable("ChengJiu", "type", kind->text("tempID"))) {
            const Achievement& entry = category.entries.emplace_back(achievementOf(*row, records));
            ++category.total;
            if (entry.state != Achievement::State::Claimed) continue;
            ++category.claimed;
            // Copied before the sort, which keeps the overview in table order and uses `entry`
            // while it still names this achievement.
            overview.entries.push_back(entry);
        }
        overview.claimed += category.claimed;
        overview.total += category.total;
        // Sorts by the order of the enumerators; being stable, it keeps table order within each
        // state.
        std::ranges::stable_sort(category.entries, {}, &Achievement::state);
        categories.push_back(std::move(category));
    }
    return categories;
}

}  // namespace salient
