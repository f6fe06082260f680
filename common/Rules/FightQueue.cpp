/*
 * Collects the units not marked dead, then sorts them by rising attack speed.
 */
#include "common/Rules/FightQueue.h"

#include <algorithm>

#include "common/Rules/Formulas.h"

namespace salient {
namespace {

constexpr double kLeftHeadStart = 0.1;

}  // namespace

std::vector<Place> sortFightQueue(const Armies& armies) {
    std::vector<Place> queue;
    for (Side side : kSides) {
        for (Slot slot : kSlots) {
            const Combatant* unit = armies({side, slot});
            if (unit && !unit->isDead) queue.push_back({side, slot});
        }
    }
    // A left unit at 50 sorts as 50.1, behind a right one at 50.05, and so acts first.
    std::ranges::stable_sort(queue, {}, [&](Place place) {
        return Formula::getAttackSpeed(*armies(place)) + (place.side == Side::Left ? kLeftHeadStart : 0);
    });
    return queue;
}

}  // namespace salient
