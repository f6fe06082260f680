#pragma once

#include <optional>
#include <span>
#include <string>

#include "client/Com/Engine.h"
#include "client/Global/CardRows.h"
#include "engine/UI/Widget.h"

namespace salient {

/// The troop card of the six-slot line-up strip: level and name above the portrait, and stars with a glow.
/// A troop that cannot be found leaves it as it is.
class NewMiniCard : public ui::Widget {
public:
    /// It starts as the empty slot.
    NewMiniCard();

    /// A template at level 1 and advance stage 1.
    void resetData(int tempID);
    /// One of the player's cards, or one of `cards`.
    void resetData(Id soldierID, std::optional<std::span<const SoldierSnap>> cards = {});
    void setStar(int star);
    void showAddState();

    static std::optional<CardData> getCardDate(Id soldierID, std::optional<std::span<const SoldierSnap>> cards = {});

    /// What is shown; the soldier id is none for a template.
    Id soldierID() const { return troop_.soldierID; }
    int lv() const { return troop_.level; }
    int jieDuan() const { return troop_.jieDuan; }
    int starLv() const { return troop_.star; }

private:
    void show(const SoldierSnap& troop);

    SoldierSnap troop_;
    Ref<Node> cardEff_;
};

}  // namespace salient
