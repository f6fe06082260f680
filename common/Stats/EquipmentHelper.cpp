/*
 * Looks up equipment, recipes and prices in the data tables, handing out pointers to the tables'
 * own rows; null or an empty optional means no match. `getInfo` builds on `getJinjieInfo`, falling
 * back to the item's advanced form when the item lacks the level itself.
 */
#include "common/Stats/EquipmentHelper.h"

#include <algorithm>

#include "common/Data/DataManager.h"

namespace salient::EquipmentHelper {

using namespace DataManager;

std::optional<Info> getInfo(int goodsTempID, int level) {
    const Row* item = getEquipByTemp(goodsTempID);
    if (!item) return std::nullopt;
    if (const Row* stats = getEquipLvData(goodsTempID, level)) return Info{stats, item->text("name")};
    // An item with levels 1 to 10, asked about at 11, gets its target's row for 11 if there is
    // one.
    if (const auto preview = getJinjieInfo(goodsTempID, level)) return Info{preview->stats, item->text("name")};
    return std::nullopt;
}

std::optional<AdvancePreview> getJinjieInfo(int goodsTempID, int level) {
    const Row* advance = getDataItem("EquipJinJieTemp", "mEquipID", goodsTempID);
    if (!advance) return std::nullopt;
    const std::string& targetID = advance->text("tarEquipID");
    const Row* stats = getEquipLvData(targetID, level);
    // A target without this level counts as no preview. Once it has stats, its `EquipTemp` row is
    // required to exist.
    if (!stats) return std::nullopt;
    return AdvancePreview{stats, advance, &requireItem("EquipTemp", "tempID", targetID)};
}

const Row* getEquipMaterial(int goodsTempID) {
    return getDataItem("EquipProductTemp", "equipTempID", goodsTempID);
}

const Row* getPath(int materialID) {
    return getDataItem("MaterialTemp", "tempID", materialID);
}

const Row* getLvMoney(int level) {
    return getDataItem("LevelConsumeMoneyTemp", "level", level);
}

int getLvMax(int goodsTempID) {
    // Takes the largest level found, so the order of the rows does not matter.
    int highest = 0;
    for (const Row* row : getDataInsertTable("EquipLevelTemp", "tempID", goodsTempID)) {
        highest = std::max(highest, row->integer("equipLevel"));
    }
    return highest;
}

}  // namespace salient::EquipmentHelper
