/*
 * Compares the fragments held of a troop with the chipNumber of its star, and shows the result as
 * text and as a bar.
 */
#include "client/Layer/Troop/FragmentBar.h"

#include "client/Global/PlayerInfo.h"
#include "client/Layer/Troop/TroopCards.h"
#include "engine/Text/Label.h"
#include "engine/UI/LoadingBar.h"

namespace salient {

bool showFragments(Node& layout, int tempID, int star) {
    const int held = PlayerInfo::getSoldierSplitCount(tempID);
    const int needed = TroopCards::starRow(star).integer("chipNumber");
    layout.find<engine::Label>("panel2/lab_count")
        ->setText(needed > 0 ? fmt::format("{}/{}", held, needed) : std::to_string(held));
    // Holding 30 of 40 fills 75 percent. Without a price there is nothing to divide by.
    layout.find<ui::LoadingBar>("panel2/panel_progress/progress")->setPercent(needed > 0 ? 100.0 * held / needed : 100);
    return needed > 0 && held >= needed;
}

}  // namespace salient
