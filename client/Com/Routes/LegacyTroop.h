#pragma once

#include <functional>
#include <memory>

#include "client/Com/Engine.h"
#include "common/Data/Id.h"

// The older troop and equipment panels, for the older screens that open each other's.

namespace salient {

class CardPicker;
class OlderPanel;
enum class CardPick;
struct GoodsSnap;

namespace Routes {

/// The older list of troop cards. `replaced` is the fielded card that a pick for the line-up takes the place of.
std::unique_ptr<CardPicker> cardPicker(CardPick mode, Id replaced = {});

/// The older window that merges another card into this one, which must not have any experience yet.
void openCardMerge(Id soldierID);
/// The older panel that raises a card by an advance stage.
void openOlderAdvance(Id soldierID);
/// The older detail of one of the player's cards, with the buttons to these two if they are wanted.
void openOlderCardDetail(Id soldierID, bool withButtons = true);

/// The older popup of a piece of equipment, centred at `pos`.
std::unique_ptr<OlderPanel> olderEquipmentPopup(Vec2 pos, const GoodsSnap& piece);

/// The older editor of the line-up's first six slots. `onSaved` runs after every save that the server agrees to.
std::unique_ptr<OlderPanel> olderLineUpEditor(std::function<void()> onSaved = nullptr);

}  // namespace Routes
}  // namespace salient
