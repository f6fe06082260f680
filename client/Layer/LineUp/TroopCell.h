#pragma once

#include "client/Com/Engine.h"
#include "common/Protocol/Guild.h"
#include "engine/UI/Widget.h"

namespace salient {

class CardManager;

/// A troop in the selection's list: its card, name and fight value, and a mark while it is fielded.
class TroopCell : public ui::Widget {
public:
    TroopCell();

    void showOwnCard(Id soldierID, bool isFielded);

protected:
    CardManager& card() const { return *card_; }
    /// Fills in what stands beside the card, once that is filled.
    void describeCard(bool isMarked);

private:
    Ref<CardManager> card_;
};

/// A mercenary on offer: the same, under a plate with the lender's name and the price.
class YongBingCard : public TroopCell {
public:
    YongBingCard();

    void resetData(const EmploySnap& offer, bool isHired);
};

}  // namespace salient
