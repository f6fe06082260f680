#include "common/Rules/LineUp.h"

#include <algorithm>

namespace salient {

std::vector<FormationGridSnap> LineUp::inOrderOf(std::span<const FormationGridSnap> former,
                                                 std::vector<FormationGridSnap> lineUp) {
    std::ranges::stable_sort(lineUp, {}, [&](const FormationGridSnap& slot) {
        return std::ranges::find(former, slot.soldierID, &FormationGridSnap::soldierID) - former.begin();
    });
    return lineUp;
}

}  // namespace salient
