#pragma once

#include <functional>
#include <vector>

#include "client/Widget/Older/OlderPanel.h"
#include "common/Data/Id.h"

namespace salient {

/// What the older list of troop cards is opened for.
enum class CardPick { Sale, Look, LineUp, UpToSix, One };

struct PickableCard {
    Id soldierID;
    bool inBattle = false;  ///< Covers it as fielded.
};

/// The older list of troop cards, as its hosts see it. It stays open after a pick.
class CardPicker : public OlderPanel {
public:
    /// Gets the cards picked: one, or up to six. The modes `Sale` and `Look` never call it.
    virtual void setCallBack(Owner owner, std::function<void(const std::vector<Id>& picked)> callback) = 0;
    /// Replaces the cards on offer, which are else all that are not fielded. `source` gets the quality of the chosen
    /// tab, 0 for all.
    virtual void setData(std::function<std::vector<PickableCard>(int quality)> source) = 0;
    /// The list's first card, where a guide has to find it; null while the list is empty.
    virtual Node* card1() const = 0;
};

}  // namespace salient
