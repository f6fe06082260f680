#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "common/Data/Award.h"
#include "common/Data/Row.h"

namespace salient {

/// A recipe of commander equipment, as the robbery's screen and the server read it.
struct CommanderRecipe {
    explicit CommanderRecipe(const Row& row);

    /// Every one, in the order of the templates.
    static std::vector<CommanderRecipe> all();
    /// The recipe that a fragment belongs to; nothing for an item that is no fragment.
    static std::optional<CommanderRecipe> of(int fragmentID);

    /// Whether the player has yet to learn of it: he does when he holds one of its fragments, unless everybody knows
    /// it.
    bool isCovered(const std::function<int(int fragmentID)>& countHeld) const;

    int equipTempID;
    int bodyPart;  ///< Of what it makes, from 0.
    std::vector<Material> fragments;
    bool isKnownToAll;
};

}  // namespace salient
