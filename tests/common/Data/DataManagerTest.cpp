/*
 * Checks lookups in a small template database, along with the errors for wrong names and damaged
 * files. SetUp writes the tables through sqlite3 into a temporary folder and then hands the file
 * to DataManager, whose open database is shared by the whole process. The tests compare rows by
 * address, because equal lookups must lead to one and the same row, from several threads too.
 */
#include "common/Data/DataManager.h"

#include <gtest/gtest.h>
#include <sqlite3.h>

#include <thread>

#include "base/Error.h"
#include "base/File.h"
#include "base/StartError.h"
#include "common/Data/Codes.h"

namespace salient {
namespace {

using namespace DataManager;

class DataManagerTest : public testing::Test {
protected:
    void SetUp() override {
        const auto file = folder_.path() / "templates.db";
        sqlite3* connection = nullptr;
        sqlite3_open(file.c_str(), &connection);
        // The columns are TEXT, so SQLite stores these numbers as strings and lookups by int must
        // still match them. The row with 11 and an empty stage is there to be confused with 1 and
        // 1 if keys were simply joined.
        const int status = sqlite3_exec(connection, R"(
            CREATE TABLE SoldierJinJieTemp (occupation TEXT, jieDuan TEXT, maxLevel TEXT, note TEXT);
            INSERT INTO SoldierJinJieTemp VALUES (1, 1, 10, 'it''s'), (2, 1, 10, NULL), (1, 2, 20, '3||4'), (11, '', 0, '');
            CREATE TABLE EquipTemp (tempID TEXT);    INSERT INTO EquipTemp VALUES (5);
            CREATE TABLE MaterialTemp (tempID TEXT); INSERT INTO MaterialTemp VALUES (5), (6);
            CREATE TABLE SpecialTemp (tempID TEXT);)",
                                        nullptr, nullptr, nullptr);
        // Closing comes before the assertion, which leaves SetUp on failure and would skip it.
        sqlite3_close(connection);
        ASSERT_EQ(status, SQLITE_OK);
        DataManager::open(file);
    }

    void TearDown() override {
        // The open database outlasts the fixture, so the installed one, if there is one, is put
        // back for later tests.
        const auto installed = base::installFolder() / "res" / Constant::DB_NAME;
        if (std::filesystem::exists(installed)) DataManager::open(installed);
    }

    static constexpr std::string_view kStages = "SoldierJinJieTemp";
    base::TemporaryFolder folder_;
};

TEST_F(DataManagerTest, EverySpellingOfALookupFindsTheSameRow) {
    const Row* row = getDataItemByTwoKey(kStages, "occupation", 1, "jieDuan", 2);
    ASSERT_TRUE(row);
    // The note is "3||4"; its empty middle piece is left out instead of read as 0.
    EXPECT_EQ(row->integers("note"), (std::vector{3, 4}));
    // Letter case, the order of the keys and the key's type, be it number, text or enum, make no
    // difference to the row found.
    EXPECT_EQ(getDataItemByTwoKey("soldierjinjietemp", "JIEDUAN", "2", "occupation", Occupation::Infantry), row);
    EXPECT_EQ(getDataItemByThreeKey(kStages, "occupation", 1, "jieDuan", 2, "maxLevel", 20), row);
    EXPECT_EQ(getDataTable(kStages, "occupation", 1), (Rows{getDataItem(kStages, "occupation", 1), row}));
    EXPECT_EQ(getDataTableByTowKeys(kStages, "occupation", 1, "jieDuan", 1).size(), 1u) << "1,1 is not 11 and nothing";
    EXPECT_FALSE(getDataItem(kStages, "occupation", 3));
    // This row's note is NULL, which reads as 0.
    EXPECT_EQ(requireItem(kStages, "occupation", 2).integer("note"), 0);
}

TEST_F(DataManagerTest, ValuesAreNeverReadAsSql) {
    const auto count = [](const char* note) {
        return getDataBySQLString("SELECT jieDuan FROM SoldierJinJieTemp WHERE note = ?", {note}).size();
    };
    EXPECT_EQ(count("it's"), 1u);
    // Pasted into the statement, this would read note = '' OR ''='' and match all four rows. As a
    // bound value it matches none.
    EXPECT_EQ(count("' OR ''='"), 0u);
    // A table name cannot be bound like a value, so one that closes the quotes has to be refused.
    EXPECT_THROW(getTempData("EquipTemp\" WHERE \"1"), base::Error);
    EXPECT_THROW(getDataBySQLString("DELETE FROM EquipTemp"), base::Error);
}

TEST_F(DataManagerTest, MistakesAndDamageAreErrors) {
    EXPECT_THROW(getTempData("Missing"), base::Error);
    // SpecialTemp has no rows, and a wrong column must be an error even there.
    EXPECT_THROW(getDataItem("SpecialTemp", "missing", 1), base::Error);
    EXPECT_THROW(getTempData(kStages).front()->text("missing"), base::Error);
    EXPECT_THROW(requireItem(kStages, "occupation", 3), base::Error);

    base::writeFile(folder_.path() / "damaged.db", std::string(4096, 'x'));
    EXPECT_THROW(DataManager::open(folder_.path() / "damaged.db"), base::Error);
    EXPECT_THROW(DataManager::open(folder_.path() / "absent.db"), base::StartError);
    EXPECT_EQ(getTempData(kStages).size(), 4u) << "the open database stays";
}

TEST_F(DataManagerTest, ItemsAndStages) {
    // The id 5 is in both tables and the equipment wins; 6 is a material alone.
    EXPECT_EQ(getAllItemData(5)->table, "EquipTemp");
    EXPECT_EQ(getAllItemData(6)->table, "MaterialTemp");
    EXPECT_FALSE(getGoodsData(7));
    // A stage lasts while the level is below its maxLevel. Level 9 is under 10 and gives stage 1,
    // level 10 gives 2, and level 20 is past the last row and gives 5.
    for (const auto& [level, stage] : {std::pair{9, 1}, {10, 2}, {20, 5}}) {
        EXPECT_EQ(getJieDuan(Occupation::Infantry, level), stage);
    }
}

TEST_F(DataManagerTest, ThreadsShareTheRows) {
    std::array<const Row*, 4> found{};
    {
        // Leaving this block joins the threads, so `found` is complete before it is read.
        std::vector<std::jthread> threads;
        for (const Row*& row : found) {
            threads.emplace_back([&row] {
                // Counting down makes the last lookup, level 20, the one that finds the third row;
                // the many misses before it keep the threads busy together.
                for (int level = 2000; level >= 20; --level) row = getDataItem(kStages, "maxLevel", level);
            });
        }
    }
    for (const Row* row : found) EXPECT_EQ(row, getTempData(kStages)[2]);
}

}  // namespace
}  // namespace salient
