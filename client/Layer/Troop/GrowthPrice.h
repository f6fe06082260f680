#pragma once

#include "common/Data/Row.h"
#include "engine/Text/Label.h"

// What a step of a troop's growth costs, against what the player holds.

namespace salient {

struct GrowthPrice {
    /// The coins of a price row or, when it asks for none, its diamonds.
    static GrowthPrice of(const Row& row);

    std::string_view icon;
    int held = 0;
    int price = 0;

    bool isMet() const { return held >= price; }
};

/// Writes the amount held and the one needed, in red when it falls short.
void showHeld(engine::Label& label, int held, int needed);
/// The same in two labels, of which only the first turns red. The second moves right behind it.
void showHeld(engine::Label& heldLabel, engine::Label& neededLabel, int held, int needed);

}  // namespace salient
