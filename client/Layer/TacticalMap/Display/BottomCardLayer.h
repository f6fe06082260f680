#pragma once

#include <span>
#include <vector>

#include "client/Com/Engine.h"
#include "client/Global/CardRows.h"

namespace salient {

class CardManager;
class ProgressBar;
class SkillCDBar;

/// The row of cards at the bottom of the tactical map: the player's troops in his order, then the hired unit. Slots
/// count from 1. The cards start below the screen; the map's display slides them up and takes their taps. The bar's
/// opacity applies to all of it.
class BottomCardLayer : public Node {
public:
    BottomCardLayer();

    int count() const { return static_cast<int>(slots_.size()); }
    /// Named "btn1" and so on.
    CardManager& btn(int slot) const;
    const CardData& carData(int slot) const { return at(slot).data; }
    /// The cards' middles rest at its height.
    Vec2 cardPos() const { return cardPos_; }

    /// Shows the name of the unit whose card is raised. On a resting card the hit points lie there.
    void nameOnly(int namedSlot);
    /// Shares from 0 to 1, in the order of the slots: of the hit points, and of the skill's charge.
    void updateHp(std::span<const double> shares);
    void updateSkillBar(std::span<const double> shares);
    /// Puts the death marker on a slot's card, if there is one and it has none.
    void updateDie(int slot);
    /// Shows that the unit of one slot has healed that of another.
    void playEff(int healedSlot, int senderSlot);

private:
    struct CardSlot {
        CardData data;
        Ref<CardManager> card;
        Ref<ProgressBar> hpBar;
        Ref<SkillCDBar> cdBar;
    };

    const CardSlot& at(int slot) const { return slots_.at(static_cast<std::size_t>(slot - 1)); }
    void addCard(CardData data);

    Vec2 cardPos_;
    std::vector<CardSlot> slots_;
};

}  // namespace salient
