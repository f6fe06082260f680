#include "client/Layer/Robbery/ComposeResourceData.h"

#include "client/Global/PlayerInfo.h"
#include "common/Data/DataManager.h"

namespace salient {

ComposeResourceData::ComposeResourceData() {
    for (CommanderRecipe& recipe : CommanderRecipe::all()) {
        const int bodyPart = DataManager::requireItem("EquipTemp", "tempID", recipe.equipTempID).integer("bodypart");
        const bool isCover = recipe.isCovered(countHeld);
        allEquipListData_.push_back({std::move(recipe), bodyPart, isCover});
        if (bodyPart < std::ssize(equipListData_)) equipListData_[bodyPart].push_back(allEquipListData_.back());
    }
}

const std::vector<ComposeRecipe>& ComposeResourceData::getDataTableByBodyPart(int bodyPart) const {
    const bool isPart = bodyPart >= 0 && bodyPart < std::ssize(equipListData_);
    return isPart ? equipListData_[bodyPart] : allEquipListData_;
}

int ComposeResourceData::countHeld(int fragmentID) {
    int count = 0;
    for (const BagGoodsSnap& place : PlayerInfo::commanderEquipSplictList) {
        if (place.snap && place.snap->goodsTempID == fragmentID) count += place.snap->goodsCount;
    }
    return count;
}

}  // namespace salient
