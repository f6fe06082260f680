/*
 * Tells whether the player could carry out an upgrade, purchase or similar step right now, by
 * comparing template rows with the stored state. Each check only reads: nothing is spent and no
 * request is sent. A template row that can't be found makes the answer false. Materials are
 * counted in the bag, whereas the fragments of commander recipes have a list of their own, which
 * countFragments adds up.
 */
#include "client/Global/RedPointSystem/Affordable.h"

#include <algorithm>

#include "client/Global/CardRows.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Troops.h"
#include "common/Data/AdvancePrice.h"
#include "common/Data/Tool.h"
#include "common/Stats/EquipmentHelper.h"

namespace salient::Affordable {
namespace {

/// `price` is a template or commander row with the columns `money` and `gold`.
bool canPay(const auto& price) {
    return PlayerInfo::state.player.money >= price.integer("money") &&
           PlayerInfo::state.player.gold >= price.integer("gold");
}

bool isInBag(const Material& material) {
    // An id of 0 stands for no material, so it is always covered, whatever its num.
    return material.id == 0 || PlayerInfo::getBagItemCountByID(material.id) >= material.num;
}

bool isAmongFragments(const Material& fragment) {
    return countFragments(fragment.id) >= fragment.num;
}

std::vector<Material> materialsOf(const Row& recipe) {
    return Tool::splitEquipMaterials(recipe.text("needMaterial"));
}

}  // namespace

// True if the body part is free and the bag holds something for it. A worn piece tells its part by
// slotNum, while a piece in the bag is judged by the bodypart and occupationLimit of its template.
bool toEquip(Occupation wearer, const std::vector<BagGoodsSnap>& worn, int bodyPart) {
    const auto takesThePart = [=](const BagGoodsSnap& place) { return place.snap && place.snap->slotNum == bodyPart; };
    const auto fits = [=](const BagGoodsSnap& place) {
        // Skips emptied places, which stay in the bag list without goods, and places that name a
        // commander.
        if (place.count < 1 || !place.snap || place.leaderID) return false;
        if (Constant::GoodsType{place.snap->goodsType} != Constant::GoodsType::EQUIPMENT) return false;
        const Row* row = DataManager::getEquipByTemp(place.snap->goodsTempID);
        return row && row->integer("bodypart") == bodyPart && Occupation{row->integer("occupationLimit")} == wearer;
    };
    return std::ranges::none_of(worn, takesThePart) && std::ranges::any_of(PlayerInfo::state.bagGridList, fits);
}

// The price is that of the level to be reached, and the player must be above the current one.
// Equipment at level 9 needs the row for 10, a player of at least level 10, and a maximum above 9.
bool toLevelUp(const GoodsSnap& equipment) {
    const Row* price = EquipmentHelper::getLvMoney(equipment.level + 1);
    return price && PlayerInfo::state.player.level > equipment.level &&
           PlayerInfo::state.player.money >= price->integer("costMoney") &&
           equipment.level < EquipmentHelper::getLvMax(equipment.goodsTempID);
}

bool toAdvance(const GoodsSnap& equipment) {
    const Row* advance = DataManager::getDataItem("EquipJinJieTemp", "mEquipID", equipment.goodsTempID);
    // The null check has to stay in front, as the later conditions all read the row.
    return advance && equipment.level >= advance->integer("levelLimit") && canPay(*advance) &&
           std::ranges::all_of(materialsOf(*advance), isInBag);
}

// The current stage sets the level the card must have reached, the next one sets the price. A card
// at stage 2 needs the maxLevel of row 2 and the money and materials of row 3. At the last stage
// there is no next row, so the answer is false.
bool toAdvance(const CardData& card) {
    const auto stage = [&](int jieDuan) {
        return DataManager::getDataItemByTwoKey("SoldierJinJieTemp", "occupation", card.occupation(), "jieDuan",
                                                jieDuan);
    };
    const Row* current = stage(card.serverData.jieDuan);
    const Row* next = current ? stage(current->integer("jieDuan") + 1) : nullptr;
    return next && card.serverData.level >= current->integer("maxLevel") &&
           PlayerInfo::state.player.money >= next->integer("money") &&
           std::ranges::all_of(Tool::advanceMaterials(*next), isInBag);
}

bool toStarUp(const CardData& card) {
    // The row is that of the present star, so it holds the cost of leaving it. Fragments are
    // counted by the card's tempID.
    const Row* star = DataManager::getDataItem("SoldierStar", "starLevel", card.serverData.star);
    return star && card.serverData.star < Constant::kMaxStar && canPay(*star) &&
           PlayerInfo::getSoldierSplitCount(card.serverData.tempID) >= star->integer("chipNumber");
}

bool toRecruit(const Row& troop) {
    const int tempID = troop.integer("tempID");
    // Enough fragments alone don't suffice: a troop of which a card is already held can't be
    // recruited again.
    return PlayerInfo::getSoldierSplitCount(tempID) >= troop.integer("splitCount") && !Tool::cardOfTroop(tempID);
}

bool toUnlock(const CommanderEntry& commander) {
    // Paid in medals from the bag, with the number needed taken from the commander's own entry.
    return !commander.isUnLock && PlayerInfo::getBagItemCountByID(Constant::kCommanderMedalID) >= commander.needsCount;
}

bool toPromote(const CommanderEntry& commander) {
    // A locked commander must be unlocked first, and one at the highest rank has no further rank
    // to pay for.
    if (!commander.isUnLock || commander.jieDuan >= CommanderDataManager::getMaxPinjie()) return false;
    const auto rank = CommanderDataManager::getIndexList(commander.leaderTempID, commander.jieDuan);
    return rank && canPay(*rank) && PlayerInfo::state.player.honor >= rank->integer("needCount") &&
           PlayerInfo::state.player.level >= rank->integer("maxLevel");
}

bool toCraft(const Row& recipe) {
    return PlayerInfo::state.player.money >= recipe.integer("money") &&
           std::ranges::all_of(materialsOf(recipe), isInBag);
}

bool toCompose(const CommanderRecipe& recipe) {
    // Looks at fragments alone, not at money. A recipe without fragments counts as composable,
    // since all_of is true for an empty list.
    return std::ranges::all_of(recipe.fragments, isAmongFragments);
}

// Adds up all places with the same template: two places with 3 and 2 pieces give 5. Without a
// match the result is 0.
int countFragments(int goodsTempID) {
    int count = 0;
    for (const BagGoodsSnap& place : PlayerInfo::state.commanderEquipSplictList) {
        if (place.snap && place.snap->goodsTempID == goodsTempID) count += place.snap->goodsCount;
    }
    return count;
}

}  // namespace salient::Affordable
