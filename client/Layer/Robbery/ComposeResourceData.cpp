/*
 * Sorts the recipes once into a full list and, as copies, into one list for each of four body
 * parts. A part of 4 or more is found in the full list alone.
 */
#include "client/Layer/Robbery/ComposeResourceData.h"

#include "client/Global/RedPointSystem/Affordable.h"

namespace salient {

ComposeResourceData::ComposeResourceData() {
    for (CommanderRecipe& recipe : CommanderRecipe::all()) {
        const int bodyPart = recipe.bodyPart;
        // Asked before the move below, which may leave the recipe without its fragments.
        const bool isCover = recipe.isCovered(Affordable::countFragments);
        allEquipListData_.push_back({std::move(recipe), isCover});
        if (bodyPart < std::ssize(equipListData_)) equipListData_[bodyPart].push_back(allEquipListData_.back());
    }
}

const std::vector<ComposeRecipe>& ComposeResourceData::getDataTableByBodyPart(int bodyPart) const {
    const bool isPart = bodyPart >= 0 && bodyPart < std::ssize(equipListData_);
    return isPart ? equipListData_[bodyPart] : allEquipListData_;
}

bool ComposeResourceData::isMaterialInBag(int goodsTempID) {
    return Affordable::countFragments(goodsTempID) > 0;
}

}  // namespace salient
