/*
 * Builds an attack's target lists: from a pattern, narrowed to those an effect names, or split by
 * column.
 */
#include "common/Rules/HitRecord.h"

#include <algorithm>

#include "common/Data/Tool.h"

namespace salient {

std::vector<HitTarget> hitTargetsOf(const std::vector<TargetEntry>& entries) {
    std::vector<HitTarget> targets;
    for (const TargetEntry& entry : entries) targets.push_back({entry.pos, entry.damageRate});
    return targets;
}

// Markers that cover nobody are skipped, so a non-empty text can yield no targets. Two markers
// that cover the same target name it twice.
std::vector<HitTarget> targetsOfEvent(const std::vector<HitTarget>& targets, std::string_view text, SkillType type) {
    if (text.empty()) return targets;
    std::vector<HitTarget> named;
    for (int serial : Tool::splitIntegers(text, ',')) {
        const auto marker = slotOfSerial(serial);
        if (!marker) continue;
        const auto covered = std::ranges::find_if(
            targets, [&](const HitTarget& target) { return isFsSkillStringFit(*marker, target.pos, type); });
        if (covered != targets.end()) named.push_back(*covered);
    }
    return named;
}

std::vector<std::vector<HitTarget>> batchesByColumn(const std::vector<HitTarget>& targets) {
    std::vector<std::vector<HitTarget>> batches(kGridSize);
    // Columns count from 1. Targets keep their order within a batch, and dropping the empty
    // batches afterwards keeps the columns in order.
    for (const HitTarget& target : targets) batches[columnOf(target.pos) - 1].push_back(target);
    std::erase_if(batches, [](const auto& batch) { return batch.empty(); });
    return batches;
}

}  // namespace salient
