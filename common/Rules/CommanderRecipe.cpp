/*
 * Turns template rows into commander recipes and tells which of them a player has yet to learn of.
 * A recipe is reached from the full list or from one of its fragments, and both ways end in the
 * same constructor.
 */
#include "common/Rules/CommanderRecipe.h"

#include <algorithm>

#include "common/Data/DataManager.h"
#include "common/Stats/EquipmentHelper.h"

namespace salient {

// bodyPart is looked up through equipTempID, so equipTempID must stay declared before it.
CommanderRecipe::CommanderRecipe(const Row& row)
    : equipTempID(row.integer("equipTempID")),
      bodyPart(DataManager::requireItem("EquipTemp", "tempID", equipTempID).integer("bodypart")),
      fragments(Tool::splitEquipMaterials(row.text("needMaterial"))),
      isKnownToAll(row.integer("isShow") == 1) {}

std::vector<CommanderRecipe> CommanderRecipe::all() {
    std::vector<CommanderRecipe> recipes;
    for (const Row* row :
         DataManager::getDataInsertTable("EquipProductTemp", "proType", RecipeKind::CommanderEquipment)) {
        recipes.emplace_back(*row);
    }
    return recipes;
}

std::optional<CommanderRecipe> CommanderRecipe::of(int fragmentID) {
    const Row* fragment = DataManager::getDataItem("MaterialTemp", "tempID", fragmentID);
    const Row* recipe = fragment ? EquipmentHelper::getEquipMaterial(fragment->integer("composeEquip")) : nullptr;
    if (!recipe) return std::nullopt;
    return CommanderRecipe(*recipe);
}

// A fragment counts once the held amount reaches the recipe's num: where 2 are needed, holding 1
// leaves it covered.
bool CommanderRecipe::isCovered(const std::function<int(int fragmentID)>& countHeld) const {
    return !isKnownToAll && std::ranges::none_of(fragments, [&](const Material& fragment) {
        return countHeld(fragment.id) >= fragment.num;
    });
}

}  // namespace salient
