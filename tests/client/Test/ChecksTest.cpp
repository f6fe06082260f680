// The developers' checks, on a template database with faults in it.

#include <sqlite3.h>

#include "base/LogRecord.h"
#include "client/Test/TestAvatar.h"
#include "client/Test/TestFind.h"
#include "client/Test/TestRole.h"
#include "client/Test/Test_Data.h"
#include "common/Data/Codes.h"
#include "common/Data/DataManager.h"
#include "tests/client/Widget/Screen.h"

namespace salient {
namespace {

using Lines = std::vector<std::string>;

// Lets each test damage a private copy of the template database and then read what the checks log
// about it. Call spoil() before creating the node under test, because the node must find the
// damaged templates already open. The log is the result: findings() gives it at once, and
// findingsOfPass() first plays a timed pass to its end.
class ChecksTest : public Screen {
protected:
    // The open database outlives the test, so the installed one is put back. The members still
    // exist while this body runs, so the path is valid.
    ~ChecksTest() override { DataManager::open(installed_); }

    /// Changes a copy of the templates, and reads from that.
    void spoil(const char* sql) {
        const auto file = folder_.path() / "templates.db";
        // Copying onto an existing file throws, so a test can call spoil() once.
        std::filesystem::copy_file(installed_, file);
        sqlite3* connection = nullptr;
        sqlite3_open(file.c_str(), &connection);
        const int status = sqlite3_exec(connection, sql, nullptr, nullptr, nullptr);
        // The connection is closed before the assertion, because a failing ASSERT returns from the
        // function at once.
        sqlite3_close(connection);
        ASSERT_EQ(status, SQLITE_OK);
        DataManager::open(file);
    }

    /// What the checks have logged, without the queries that they made.
    Lines findings() const {
        Lines lines = log_.lines();
        std::erase_if(lines, [](const std::string& line) { return line.starts_with("template query"); });
        return lines;
    }

    /// Plays the pass to its end, and gives what it has logged before that.
    Lines findingsOfPass() {
        driver.waitUntil([this] { return findings().back() == "测试完成"; }, "the end of the pass", 60);
        Lines lines = findings();
        // Takes off the closing 测试完成 that ended the wait.
        lines.pop_back();
        return lines;
    }

private:
    base::LogRecord log_;
    const std::filesystem::path installed_ = base::installFolder() / "res" / Constant::DB_NAME;
    base::TemporaryFolder folder_;
};

TEST_F(ChecksTest, TheAttackPassReportsEachFaultySkinOnceAndGoesOn) {
    // Leaves four monsters: the first has a cid without a file, the two in the middle share
    // soldier_1_1 with a wrong count, and the last is a tank whose count fits. Two findings are
    // expected because the shared skin is reported once.
    spoil(R"(DELETE FROM MonsterTemp WHERE tempID NOT IN (SELECT tempID FROM MonsterTemp LIMIT 4);
             UPDATE MonsterTemp SET tempID = rowid, attackNumber = 2, cid = 'soldier_1_1';
             UPDATE MonsterTemp SET cid = 'nobody' WHERE tempID = (SELECT min(tempID) FROM MonsterTemp);
             UPDATE MonsterTemp SET cid = 'tank_1_2', attackNumber = 1
                 WHERE tempID = (SELECT max(tempID) FROM MonsterTemp);)");
    driver.scene().emplace<TestAvatar>();
    const Lines lines = findingsOfPass();
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_TRUE(lines[0].ends_with("|nobody没有文件res/roles/nobody.json")) << lines[0];
    EXPECT_TRUE(lines[1].ends_with("|soldier_1_1动画次数3 配置次数2")) << lines[1];
}

TEST_F(ChecksTest, TheSkillPassReportsWrongCountsAndMissingSkills) {
    // With MonsterTemp emptied, the attack pass that starts with the node has nothing to play. Its
    // 测试完成 therefore heads the expected list, and findingsOfPass() removes only the one that ends
    // the skill pass.
    spoil(R"(DELETE FROM MonsterTemp;
             UPDATE SoldierTemp SET skillIDs = 9 WHERE tempID = 101;
             UPDATE SkillTemp SET fireTimes = 5 WHERE tempID = 1005;
             UPDATE SkillTemp SET animateFileName = 'skill77' WHERE tempID = 1009;
             UPDATE SkillTemp SET animateFileName = 'skill_06' WHERE tempID = 1204;)");
    driver.scene().emplace<TestAvatar>()->Skill();
    EXPECT_EQ(findingsOfPass(),
              (Lines{"测试完成", "没技能101|soldier_1_1|9", "102|soldier_1_3技能动画次数1 配置次数5",
                     "103|soldier_1_4没有动画run_skill77", "有skill_06", "131|tank_1_2技能动画次数0 配置次数2"}));
}

TEST_F(ChecksTest, TheDataCheckReportsWhatBattlesCannotUse) {
    spoil(R"(UPDATE SoldierTemp SET skillIDs = 9 WHERE tempID = 101;
             UPDATE SoldierTemp SET actionWay = 203 WHERE tempID = 102;
             UPDATE SoldierTemp SET actionWay = '' WHERE tempID = 103;
             UPDATE SkillTemp SET battleEffectRange = 406 WHERE tempID = 1009;
             UPDATE SkillTemp SET battleEffectRange = '' WHERE tempID = 1204;
             UPDATE SoldierJieDuanFusion SET headIcon = 'gone', cid = 'lost' WHERE tempID = 101 AND jieDuan = 1;)");
    auto* check = driver.scene().emplace<Test_Data>();
    // This check needs no frames: its findings are complete when the node has been created.
    const Lines lines = findings();
    ASSERT_EQ(lines.size(), 9u);
    EXPECT_TRUE(lines[1].starts_with("没有找到角色[101]("));
    EXPECT_TRUE(lines[2].starts_with("角色[102]("));
    EXPECT_TRUE(lines[3].starts_with("1204 "));
    // The order matters here, as each table's total follows its own findings.
    EXPECT_EQ(lines[4], "SoldierTemp中发现2个错误");
    EXPECT_TRUE(lines[6].ends_with("的头像[gone] tempID:101"));
    EXPECT_TRUE(lines[7].ends_with("的avatar[lost] tempID:101"));
    EXPECT_EQ(lines[8], "SoldierJieDuanFusion中发现2个错误");
    // Check() gives 0 in spite of the spoilt rows, so its result is no total of the findings
    // above.
    EXPECT_EQ(check->Check(), 0);
}

TEST_F(ChecksTest, ACoolDownMustBeLongerThanARound) {
    spoil(R"(DELETE FROM SkillTemp WHERE tempID NOT IN (1001, 1002, 1003);
             UPDATE SkillTemp SET coolDownRoundTotal = CASE tempID WHEN 1001 THEN 1 WHEN 1002 THEN 2 ELSE '' END;)");
    EXPECT_EQ(driver.scene().emplace<Test_Data>()->TestSkillTemp(), 1);
}

TEST_F(ChecksTest, ATouchMakesAUnitStandOrRun) {
    Role* gun = driver.scene().emplace<TestRole>()->child<Role>(262);
    // The first touch leads to Stand, not Run, and later touches alternate.
    for (const AniState state : {AniState::Stand, AniState::Run, AniState::Stand}) {
        touch(gun);
        driver.wait(1);
        EXPECT_EQ(gun->ani_state(), state);
    }
}

TEST(TestFindTest, EveryWalkGoesRightAndDownAroundTheBlocks) {
    // The second walk must match the first, so no visited cells may carry over between calls.
    for (int walk = 1; walk <= 2; ++walk) {
        std::vector<int> order;
        for (const TestFind::Cell& cell : TestFind::create()) order.push_back(cell.indext);
        // The order is breadth first, with the step of 1 before the step of 5: 6 adds 7 and 11, 7
        // adds 8 and 12, and 11 adds only 16 because 12 is already listed.
        EXPECT_EQ(order, (std::vector{1, 6, 7, 11, 8, 12, 16, 13, 17, 21, 18}));
    }
}

}  // namespace
}  // namespace salient
