#pragma once

#include <filesystem>
#include <initializer_list>
#include <optional>
#include <string_view>
#include <vector>

#include "common/Data/Key.h"
#include "common/Data/Occupation.h"
#include "common/Data/Row.h"

/// The template database: every rule and price that the game shows or computes with. Rows are shared, immutable and
/// live as long as the program. A lookup that finds nothing gives null or an empty list; an unknown table or column
/// throws. Names match without regard to case. Safe on any thread.
///
/// The lookups that need the player's cards are in client/Global/CardRows.h.
namespace salient::DataManager {

/// Reads from `file` from now on. Without this call the first lookup opens the database among the installed resources.
/// Throws when the file is missing or damaged.
void open(const std::filesystem::path& file);

/// Every row of a table.
const Rows& getTempData(std::string_view table);

/// The first row whose columns hold the values.
const Row* getDataItem(std::string_view table, std::string_view column, Key value);
const Row* getDataItemByTwoKey(std::string_view table, std::string_view column1, Key value1, std::string_view column2,
                               Key value2);
const Row* getDataItemByThreeKey(std::string_view table, std::string_view column1, Key value1, std::string_view column2,
                                 Key value2, std::string_view column3, Key value3);

/// The same for a row that the data must have: throws, naming it, when it is missing.
const Row& requireItem(std::string_view table, std::string_view column, Key value);
const Row& requireItem(std::string_view table, std::string_view column1, Key value1, std::string_view column2,
                       Key value2);

/// Every row whose columns hold the values: a list of the caller's own, or the index's list.
Rows getDataTable(std::string_view table, std::string_view column, Key value);
const Rows& getDataInsertTable(std::string_view table, std::string_view column, Key value);
const Rows& getDataTableByTowKeys(std::string_view table, std::string_view column1, Key value1,
                                  std::string_view column2, Key value2);

/// The rows of a fixed SELECT statement. Whatever varies is a "?" in it and one of `values`.
std::vector<Row> getDataBySQLString(std::string_view statement, std::initializer_list<Key> values = {});

/// An item's row from whichever item table has it. All three have `tempID`, `name`, `img`, `goodsQuality`,
/// `saleValue`, `getWay`, `getWayID`, `goodsType` and `occupationLimit`.
const Row* getGoodsData(Key itemID);

struct ItemData {
    const Row& row;
    std::string_view table;  ///< "EquipTemp", "MaterialTemp" or "SpecialTemp"
};
std::optional<ItemData> getAllItemData(Key itemID);

struct RoleData {
    const Row* soldier = nullptr;  ///< of `SoldierTemp`
    const Row* level = nullptr;    ///< of `SoldierLevelProperty`
};
/// A troop template with its stats at level 1.
RoleData getRoleDataByTempID(Key tempID);

/// The first advance stage whose level cap lies above `level`; 5 when none does.
int getJieDuan(Occupation occupation, int level);

struct StageData {
    const Row* chapter;  ///< of `ChapterTemp`; null for a stage outside the chapters
    const Row& stage;    ///< of `GuanKaTemp`
};
std::optional<StageData> getChapterByGuanKa(Key stageID);

/// The floors of the endless challenge that carry a reward.
Rows getWuxianRewardGuan();

const Row* getOpenDate(Key functionID);                       ///< `FunctionOpen`
const Row* getRoleProperty(Key tempID);                       ///< `SoldierTemp`
const Row* getSkill(Key skillID);                             ///< `SkillTemp`
const Row* getSkillEffect(Key effectID);                      ///< `SkillEffectTemp`
const Row* getLevel(Key tempID, Key level);                   ///< `SoldierLevelProperty`
const Row* getMonster(Key monsterID);                         ///< `MonsterTemp`
const Row* getMapTemp(Key stageID);                           ///< `GuanKaTemp`
const Row* getGuankaBoss(Key bossID);                         ///< `GuanKaBOSS`
const Row* getSoldierJieDuanFusion(Key tempID, Key jieDuan);  ///< `SoldierJieDuanFusion`
const Row* getPlayTemp(Key tempID);                           ///< `PlayerTemp`
const Row* getEquipByTemp(Key equipID);                       ///< `EquipTemp`
const Row* getEquipLvData(Key equipID, Key equipLevel);       ///< `EquipLevelTemp`

}  // namespace salient::DataManager
