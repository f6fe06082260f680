#pragma once

#include <array>
#include <span>

#include "client/Widget/Older/CardPicker.h"
#include "client/Widget/Older/MiniCard.h"

namespace salient {

/// The places for the cards that another card is to devour.
using DevourSlots = std::array<Ref<MiniCard>, 6>;

/// Lets the player choose what a card devours, and fills the places with it. It goes into the window of the panel that
/// has the places, in front of it.
class SelectCards : public Layer {
public:
    SelectCards(DevourSlots slots, Id devourer);

    /// Runs when the list has closed, whether or not the player has chosen anything.
    void setBackListener(Owner owner, std::function<void()> callback) { onBack_ = {std::move(owner), callback}; }
    void showSelect();

    /// The places take the cards in their order, and those left over are empty.
    static void resetCard(const DevourSlots& slots, std::span<const Id> picked);

private:
    DevourSlots slots_;
    Ref<CardPicker> childMain_;
    OwnedCallback onBack_;
};

}  // namespace salient
