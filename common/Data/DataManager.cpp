/*
 * Looks up rows of the template tables in the database that is current. The lookups that return
 * shared rows pass their conditions to `find`, and the single-row ones take the front of its list.
 * The current database is an atomic pointer that `open` sets, and a first lookup without it opens
 * the installed file. Databases once opened are kept, so switching files doesn't invalidate rows
 * already handed out.
 */
#include "common/Data/DataManager.h"

#include <algorithm>
#include <atomic>
#include <deque>
#include <mutex>

#include "base/Error.h"
#include "base/File.h"
#include "base/Log.h"
#include "base/StartError.h"
#include "common/Data/Codes.h"
#include "common/Data/TemplateDatabase.h"

namespace salient::DataManager {
namespace {

// Returned by `getJieDuan` when the level has reached the cap of every stage listed for the
// occupation.
constexpr int kStageAboveAllCaps = 5;

// Atomic because lookups read it without taking the mutex in `open`.
std::atomic<TemplateDatabase*> current = nullptr;

TemplateDatabase& database() {
    // Two threads may both see null here. The mutex then lets one open the file, and the other
    // finds it in the list and sets the same pointer.
    if (!current) open(base::installFolder() / "res" / Constant::DB_NAME);
    return *current;
}

const Rows& find(std::string_view table, std::initializer_list<Condition> conditions) {
    return database().find(table, conditions);
}

// The rows belong to the database, so the pointer outlives the list reference passed in.
const Row* first(const Rows& rows) {
    return rows.empty() ? nullptr : rows.front();
}

}  // namespace

void open(const std::filesystem::path& file) {
    static std::mutex mutex;
    // A database that has been replaced stays, since its rows may still be held.
    static std::deque<TemplateDatabase> opened;
    // Checked before anything changes, so a missing file leaves the current database in use.
    if (!std::filesystem::exists(file)) {
        throw base::StartError(
            "The game's resources are missing: there is no {}. Make them with `scripts/prepare release resources`.",
            file.string());
    }

    const std::lock_guard lock(mutex);
    // A file opened before is used again rather than read anew, so changes made to it on disk
    // since then aren't picked up by another `open`.
    const auto found = std::ranges::find(opened, file, &TemplateDatabase::file);
    // Adding at the end of a deque doesn't move its elements, so earlier pointers stay valid. If
    // the constructor throws, `current` keeps its old value.
    current = found != opened.end() ? &*found : &opened.emplace_back(file);
}

const Rows& getTempData(std::string_view table) {
    return find(table, {});
}

const Row* getDataItem(std::string_view table, std::string_view column, Key value) {
    return first(find(table, {{column, value}}));
}

const Row* getDataItemByTwoKey(std::string_view table, std::string_view column1, Key value1, std::string_view column2,
                               Key value2) {
    return first(find(table, {{column1, value1}, {column2, value2}}));
}

const Row* getDataItemByThreeKey(std::string_view table, std::string_view column1, Key value1, std::string_view column2,
                                 Key value2, std::string_view column3, Key value3) {
    return first(find(table, {{column1, value1}, {column2, value2}, {column3, value3}}));
}

// Suits rows whose absence is an error in the data. Where a miss is a normal outcome, use
// `getDataItem`, which gives null.
const Row& requireItem(std::string_view table, std::string_view column, Key value) {
    const Row* row = getDataItem(table, column, value);
    base::require(row, "{} has no row with {} {}", table, column, value.text());
    return *row;
}

const Row& requireItem(std::string_view table, std::string_view column1, Key value1, std::string_view column2,
                       Key value2) {
    const Row* row = getDataItemByTwoKey(table, column1, value1, column2, value2);
    base::require(row, "{} has no row with {} {} and {} {}", table, column1, value1.text(), column2, value2.text());
    return *row;
}

// Returning by value copies the list of pointers, which the caller may then sort or filter. The
// rows behind them are still the shared ones.
Rows getDataTable(std::string_view table, std::string_view column, Key value) {
    return getDataInsertTable(table, column, value);
}

const Rows& getDataInsertTable(std::string_view table, std::string_view column, Key value) {
    return find(table, {{column, value}});
}

const Rows& getDataTableByTowKeys(std::string_view table, std::string_view column1, Key value1,
                                  std::string_view column2, Key value2) {
    return find(table, {{column1, value1}, {column2, value2}});
}

// These rows are returned by value and belong to the caller, unlike the shared ones that the other
// lookups point to.
std::vector<Row> getDataBySQLString(std::string_view statement, std::initializer_list<Key> values) {
    return database().select(statement, values);
}

const Row* getGoodsData(Key itemID) {
    // The pointer stays valid after `item` is gone, since `ItemData` only refers to the database's
    // row.
    if (const auto item = getAllItemData(itemID)) return &item->row;
    base::log("物品表未找到物品 ==> {}", itemID.text());
    return nullptr;
}

std::optional<ItemData> getAllItemData(Key itemID) {
    // The order decides if an id is in more than one table: equipment comes first, then materials,
    // then specials.
    for (std::string_view table : {"EquipTemp", "MaterialTemp", "SpecialTemp"}) {
        if (const Row* row = getDataItem(table, "tempID", itemID)) return ItemData{*row, table};
    }
    return std::nullopt;
}

RoleData getRoleDataByTempID(Key tempID) {
    // Either pointer can be null without the other, so callers need to check both.
    return {getRoleProperty(tempID), getLevel(tempID, 1)};
}

int getJieDuan(Occupation occupation, int level) {
    for (const Row* stage : getDataInsertTable("SoldierJinJieTemp", "occupation", occupation)) {
        // The first match in list order wins, so the rows need to stand by rising cap. The
        // comparison is strict: with caps 10 and 20, level 10 already belongs to the second stage.
        if (stage->integer("maxLevel") > level) return stage->integer("jieDuan");
    }
    return kStageAboveAllCaps;
}

std::optional<StageData> getChapterByGuanKa(Key stageID) {
    const Row* stage = getMapTemp(stageID);
    if (!stage) return std::nullopt;
    // Only an unknown stage gives an empty result; a stage whose chapter isn't found still comes
    // back, with a null chapter.
    return StageData{getDataItem("ChapterTemp", "tempID", stage->text("chapterID")), *stage};
}

Rows getWuxianRewardGuan() {
    // A copy, because the list from `getTempData` is shared and must not lose rows.
    Rows floors = getTempData("WuXianTiaoZhanTemp");
    // Only the exact text "0" marks a floor without a reward; an empty text would be kept.
    std::erase_if(floors, [](const Row* floor) { return floor->text("item") == "0"; });
    return floors;
}

// From here on, each function fixes the table and key columns of a lookup, and gives null when no
// row matches.
const Row* getOpenDate(Key functionID) {
    return getDataItem("FunctionOpen", "functionID", functionID);
}

const Row* getRoleProperty(Key tempID) {
    return getDataItem("SoldierTemp", "tempID", tempID);
}

const Row* getSkill(Key skillID) {
    return getDataItem("SkillTemp", "tempID", skillID);
}

const Row* getSkillEffect(Key effectID) {
    return getDataItem("SkillEffectTemp", "tempID", effectID);
}

// Stats are stored per troop and level, so a level without a row of its own gives null rather than
// the nearest one.
const Row* getLevel(Key tempID, Key level) {
    return getDataItemByTwoKey("SoldierLevelProperty", "soldierTempID", tempID, "level", level);
}

const Row* getMonster(Key monsterID) {
    return getDataItem("MonsterTemp", "tempID", monsterID);
}

const Row* getMapTemp(Key stageID) {
    return getDataItem("GuanKaTemp", "tempID", stageID);
}

const Row* getGuankaBoss(Key bossID) {
    return getDataItem("GuanKaBOSS", "bossID", bossID);
}

const Row* getSoldierJieDuanFusion(Key tempID, Key jieDuan) {
    return getDataItemByTwoKey("SoldierJieDuanFusion", "tempID", tempID, "jieDuan", jieDuan);
}

const Row* getPlayTemp(Key tempID) {
    return getDataItem("PlayerTemp", "tempID", tempID);
}

const Row* getEquipByTemp(Key equipID) {
    return getDataItem("EquipTemp", "tempID", equipID);
}

// Like `getLevel`, this needs an exact match of both id and level.
const Row* getEquipLvData(Key equipID, Key equipLevel) {
    return getDataItemByTwoKey("EquipLevelTemp", "tempID", equipID, "equipLevel", equipLevel);
}

}  // namespace salient::DataManager
