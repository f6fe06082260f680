#pragma once

#include <optional>

#include "client/Layer/Troop/EquipPlaces.h"
#include "common/Protocol/Soldier.h"

namespace salient {

struct CardData;
class NewStarBar;
class TroopSheet;

/// The attribute sheet of a troop card: the card with its equipment on the left, and all its attributes, ranges and
/// skills on the right. A card of the player's can be raised from here; anybody else's, and one that is shown by its
/// record, can only be read.
class NewDetail : public Node {
public:
    /// Stands for the id of a card that nobody owns.
    static constexpr Id kNobodys{1};

    /// An empty one, in a popup host that outside taps do not close.
    static NewDetail* open();

    NewDetail();

    /// One of the player's cards, which it follows.
    void update(Id soldierID);
    /// A card by its record.
    void update(const SoldierSnap& card);

private:
    void refresh();
    void show(const CardData& card);
    void fillSheet(const CardData& card);
    template <class Popup>
    void leadTo();

    Id id_;
    bool isOwn_ = false;
    std::optional<EquipPlaces> places_;
    Ref<NewStarBar> stars_;
    Ref<TroopSheet> sheet_;
};

}  // namespace salient
