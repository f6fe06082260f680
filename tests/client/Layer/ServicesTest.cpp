/*
 * Checks what the mail, achievement, ranking and task screens make of their records, and plays the
 * two task lessons through the real client. The list tests hand literal records to a sorting or
 * grouping function and compare one column of the result, taken out by columnOf. The lesson test
 * instead signs in through a driver, sets the guide counters, opens the task list and taps its way
 * to the end.
 */
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "client/Com/Routes/Tasks.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Achievement/Achievements.h"
#include "client/Layer/Mail/MailMain.h"
#include "client/Layer/Rank/RankMain.h"
#include "client/Layer/Task/NewTaskLayer.h"
#include "client/Scene/TaskManager.h"
#include "client/Widget/Guide/StoryTalkLayer.h"
#include "common/Data/DataManager.h"
#include "server/Game/Player.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

// The member may be anything std::invoke accepts on an item. items[0] appears only inside decltype
// and is not evaluated, so an empty list gives an empty column.
template <class Items, class Member>
auto columnOf(const Items& items, Member member) {
    std::vector<std::decay_t<decltype(std::invoke(member, items[0]))>> column;
    for (const auto& item : items) column.push_back(std::invoke(member, item));
    return column;
}

TEST(Mail, IsListedByKindAndThenByAge) {
    std::vector<MailSnap> mails{{.title = "player", .mailType = 1, .sendTime = 9},
                                {.title = "older", .mailType = 0, .sendTime = 5},
                                {.title = "newer", .mailType = 0, .sendTime = 6},
                                {.title = "urgent", .mailType = 2, .sendTime = 1}};
    MailMain::sort(mails);
    // Kinds come in the order 2, 0, 1, and the newest is first within a kind. The urgent mail
    // leads although it is the oldest.
    EXPECT_EQ(columnOf(mails, &MailSnap::title), (std::vector<std::string>{"urgent", "newer", "older", "player"}));
    // The clock counts seconds and timeText takes milliseconds. Only the minute is padded to two
    // digits here.
    EXPECT_EQ(MailMain::timeText(base::Clock::fromLocal({2024, 3, 7, 9, 5}) * 1000), "2024-3-7 9:05");
}

TEST(Achievements, AreGroupedSortedAndSummedUp) {
    const std::vector<AttainmentSnap> records{{.tempID = 101, .conditionOne = 99, .finish = 1, .reward = 1},
                                              {.tempID = 102, .conditionOne = 5},
                                              {.tempID = 112, .conditionOne = 30000, .finish = 1}};
    const auto categories = achievementCategories(records);
    const AchievementCategory &overview = categories.at(0), &growth = categories.at(1);
    // The claimable 112 leads and the claimed 101 comes last, although both stand at 100 percent.
    // Tasks 103, 111 and 113 have no record and are still listed, at 0.
    EXPECT_EQ(columnOf(growth.entries, &Achievement::tempID), (std::vector{112, 102, 103, 111, 113, 101}));
    EXPECT_EQ(columnOf(growth.entries, &Achievement::percent), (std::vector<double>{100, 20, 0, 0, 0, 100}));
    EXPECT_TRUE(growth.hasClaimable() && !overview.hasClaimable());
    EXPECT_TRUE(overview.claimed == 1 && overview.entries.size() == 1);
    EXPECT_EQ(overview.total, std::ssize(DataManager::getTempData("ChengJiu")));
    EXPECT_EQ(growth.entries[0].secondReward(), "攻击 +2%");
    EXPECT_TRUE(categories.at(2).entries.at(3).secondReward().ends_with("[碎片] x 5"));
}

TEST(Ranking, TheOwnPlaceIsExactUpTo200) {
    EXPECT_EQ(RankMain::rankText(0), "未上榜");
    EXPECT_EQ(RankMain::rankText(200), "200");
    EXPECT_EQ(RankMain::rankText(201), "201+");
}

TEST(TaskList, ListsFinishedThenMainThenDailyThenSideTasks) {
    const auto task = [](int tempID, int type, bool isFinish) {
        return TaskRow{.tempID = tempID, .isFinish = isFinish, .taskType = static_cast<TaskType>(type)};
    };
    const auto rows = NewTaskLayer::getDataByTaskList({task(1, 2, false), task(2, 2, true), task(3, 3, false),
                                                       task(4, 4, false), task(5, 1, false), task(6, 4, true)});
    // Finished task 2 leads, then types 1, 3 and 2 follow. Type 4 is left out even when finished,
    // so neither 4 nor 6 appears.
    EXPECT_EQ(columnOf(rows, &TaskRow::tempID), (std::vector{2, 5, 3, 1})) << "level goals have a screen of their own";
    EXPECT_TRUE(taskRowsOf({{.tempID = -1}}).empty());
}

TEST(TaskList, BothLessonsArePlayedThroughTheGuidesHoles) {
    struct Lesson {
        int counter;
        int subStepsShown;
        bool hasTalk;
    };
    for (const Lesson lesson : {Lesson{3, 1, true}, Lesson{8, 0, false}}) {
        drive::Driver driver;
        driver.login("new", drive::Driver::Landing::Backdrop);
        driver.editPlayer([](server::Player& player) { player.stages.front().isPass = true; });
        // The counters must be in place before the task list opens, as they select the lesson to
        // be played.
        guideState.HELP_INDEXT = lesson.counter;
        guideState.HELP_LOCALINDEXT = lesson.subStepsShown;
        Routes::openTaskList();
        driver.run(
            "expect HelpLayer\ntap closeBtn\ntap 领取奖励\nexpect AwardShow\ntap AwardShow>btn_ok\ngone AwardShow");
        while (driver.wait(1), StoryTalkLayer::isPlaying()) driver.tap("480,200");
        if (lesson.hasTalk) driver.tap("480,200");
        driver.run("wait 1\ntap closeBtn\nwait 1");
        // Each lesson moves the counter on by two, from 3 to 5 and from 8 to 10, and the step
        // reached must also be recorded for the player.
        EXPECT_EQ(guideState.HELP_INDEXT, lesson.counter + 2);
        EXPECT_TRUE(PlayerInfo::getHelpIndext(lesson.counter + 2));
        EXPECT_FALSE(IS_IN_TASKLAYER);
    }
}

}  // namespace
}  // namespace salient
