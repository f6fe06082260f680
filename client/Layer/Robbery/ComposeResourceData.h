#pragma once

#include <array>
#include <vector>

#include "common/Rules/CommanderRecipe.h"

namespace salient {

/// A recipe as the compose screen lists it.
struct ComposeRecipe : CommanderRecipe {
    bool isCover;  ///< It is shown dark, and a tap does not choose it.
};

/// The recipes of commander equipment, with the covers that they had when this was made.
class ComposeResourceData {
public:
    ComposeResourceData();

    /// Those of a body part, 0 to 3; for any other number all of them.
    const std::vector<ComposeRecipe>& getDataTableByBodyPart(int bodyPart) const;

    /// Whether the player holds such a fragment.
    static bool isMaterialInBag(int goodsTempID);

private:
    std::vector<ComposeRecipe> allEquipListData_;
    std::array<std::vector<ComposeRecipe>, 4> equipListData_;
};

}  // namespace salient
