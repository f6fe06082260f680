/*
 * Scans four stat columns in fixed order, skips zeros and keeps at most two.
 */
#include "client/Layer/Commander/EquipStats.h"

namespace salient {

std::vector<EquipStat> shownStats(const Row& levelRow) {
    std::vector<EquipStat> shown;
    for (const EquipStat stat : std::initializer_list<EquipStat>{
             {"hp", "血量"}, {"physicAttack", "攻击"}, {"physicDefense", "防御"}, {"attackSpeed", "速度"}}) {
        if (levelRow.integer(stat.column) == 0) continue;
        // A third stat replaces the second: hp, physicAttack, attackSpeed leave hp, attackSpeed.
        if (shown.size() == 2) shown.pop_back();
        shown.push_back(stat);
    }
    return shown;
}

}  // namespace salient
