/*
 * Sorts a new line-up by the places that its units, or those they replace, held in the former one.
 */
#include "common/Rules/LineUp.h"

#include <algorithm>

namespace salient {

std::vector<FormationGridSnap> LineUp::inOrderOf(std::span<const FormationGridSnap> former,
                                                 std::vector<FormationGridSnap> lineUp) {
    // A copy, because the sort moves the elements of `lineUp` while this is still being asked.
    const auto isFielded = [fielded = lineUp](const FormationGridSnap& slot) {
        return std::ranges::count(fielded, slot.soldierID, &FormationGridSnap::soldierID) > 0;
    };
    std::ranges::stable_sort(lineUp, {}, [&](const FormationGridSnap& slot) {
        const auto own = std::ranges::find(former, slot.soldierID, &FormationGridSnap::soldierID);
        if (own != former.end()) return own;
        // If the slot's former unit is still fielded, it keeps its place and the newcomer goes
        // last.
        const auto replaced = std::ranges::find(former, slot.serial, &FormationGridSnap::serial);
        return replaced == former.end() || isFielded(*replaced) ? former.end() : replaced;
    });
    return lineUp;
}

}  // namespace salient
