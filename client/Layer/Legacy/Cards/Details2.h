#pragma once

#include "client/Global/CardRows.h"
#include "client/Widget/Popup/Window.h"

namespace salient {

/// The older detail of one of the player's cards, as it is when the window opens.
class Details2 : public Window {
public:
    /// With buttons it leads on to the merge and the advance of the card, over itself.
    Details2(const CardData& card, bool withButtons);

private:
    void showHeader(const CardData& card);
    void showEquipment(const SoldierSnap& card);
    void addSheet(const CardData& card);
    void showButtons(bool shown, Id soldierID);
};

}  // namespace salient
