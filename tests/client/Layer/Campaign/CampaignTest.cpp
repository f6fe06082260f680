/*
 * Drives the campaign screens with typed commands and checks the rules beneath them. Two tests
 * call plain functions without a login. The others share a fixture that logs in as rookie on a
 * backdrop, changes the account through the driver, and then reads chapter states, scenes or the
 * truck. Progress from one command stays for the next, so the order within a test counts.
 */
#include <gtest/gtest.h>

#include "client/Com/Routes/Campaign.h"
#include "client/Global/CheckPointTool.h"
#include "client/Layer/Campaign/GetStarTips.h"
#include "client/Layer/Campaign/StageView.h"
#include "client/Layer/Campaign/Truck.h"
#include "common/Data/DataManager.h"
#include "tools/drive/Driver.h"

namespace salient {
namespace {

class CampaignScreens : public testing::Test {
protected:
    CampaignScreens() { driver.login("rookie", drive::Driver::Landing::Backdrop); }

    // The new scene is searched only after a step. The truck belongs to that scene, and a later
    // call replaces it, so the reference must be fetched anew each time.
    Truck& openMap(std::unique_ptr<Scene> scene) {
        Director::get().replaceScene(std::move(scene));
        driver.step();
        return *driver.expect("Truck").as<Truck>();
    }

    drive::Driver driver;
};

TEST(StarConditions, AreToldUnderTheFirstStarThatNeedsThem) {
    using Lines = std::array<std::vector<std::string>, 3>;
    // Kinds pair with values by place: 2 with 50 and 3 with 10 make the first star's lines. The
    // second group repeats both kinds and gets none, despite its 30 and 8, while the third prints
    // its own 10 and 5.
    EXPECT_EQ(starConditionLines("2,3|2,3|2,3", "50,10|30,8|10,5"),
              (Lines{{{"己方伤血量小于50%", "经过回合数小于10"}, {}, {"己方伤血量小于10%", "经过回合数小于5"}}}));
    EXPECT_EQ(starConditionLines("1,6|7|4", "0,1|1|0"),
              (Lines{{{"", "全歼敌人"}, {"己方部队全部生还"}, {"物品全部拾取"}}}));
    EXPECT_EQ(starConditionLines("6|6|8", "1|1|1"), (Lines{{{"全歼敌人"}, {}, {"己方阵亡1个单位以内"}}}));
    EXPECT_EQ(starConditionLines("9|5", ""), (Lines{{{""}, {}, {}}}));
}

TEST(EncounterAwards, TheUpperBoundBelongsToTheNextBracket) {
    EXPECT_EQ(Campaign::encounterAwards(10), Campaign::encounterAwards(24));
    EXPECT_NE(Campaign::encounterAwards(10), Campaign::encounterAwards(9));
    EXPECT_EQ(Campaign::encounterAwards(500), Campaign::encounterAwards(1));
}

TEST_F(CampaignScreens, AChaptersStateFollowsItsRecords) {
    const auto state = [](int chapter) { return ChapterSummary(getServerData(1, chapter)).stateWord(); };
    EXPECT_EQ(state(1), "1_unlock");
    EXPECT_EQ(state(2), "1_lock");
    driver.run("pass 12 2");
    EXPECT_EQ(state(1), "1_1star");
    driver.run("pass 12 3");
    EXPECT_EQ(state(1), "1_3star");
    EXPECT_FALSE(isBigChapterOpen(2));
}

TEST_F(CampaignScreens, OnlyTheEndOfTheFurthestChapterIsTheLastPass) {
    using namespace CheckPointTool;
    driver.run("give exp 60000\npass 24 1");
    // The call hands back the id stored before: 0 at first, then 24 twice, which shows that
    // neither 12 nor 6001 replaced it.
    EXPECT_EQ(saveLastPassMapID(24), 0);
    for (int other : {12, 6001}) EXPECT_EQ(saveLastPassMapID(other), 24);
    EXPECT_TRUE(isLastPass(24));
    EXPECT_FALSE(isLastPass(12));
    driver.run("pass 25 1");
    EXPECT_FALSE(isLastPass(24));
}

TEST_F(CampaignScreens, OpenMapsFollowAWinThatIsServedLate) {
    openMap(Routes::chapterMapScene(1, 1));
    driver.run("expect 0/36\npass 1 3\nexpect 3/36\nexpect StageIcon[2]");
    Director::get().replaceScene(Routes::chapterScene(1));
    driver.run("give exp 200000\nexpect BottomList>lock\npass 36 3\nexpect Chapter2>36/36\ngone BottomList>lock");
}

TEST_F(CampaignScreens, ABossStageIsReachedThroughItsBigChapter) {
    Director::get().replaceScene(Routes::stageMapScene(6011));
    driver.run("expect 丧钟阵地");
}

TEST_F(CampaignScreens, TheTruckWaitsAfterAChapterOpensButNotAfterAReturn) {
    driver.run("pass 12 3");
    Truck* truck = &openMap(Routes::chapterMapScene(1, 1));
    const Vec2 start = truck->position();
    driver.run("tap 760,130\nwait 2.5");
    EXPECT_EQ(truck->position(), start);

    // Storing stage 7 as the last entered makes the next map a return, so the truck already stands
    // at that stage when it opens.
    CheckPointTool::saveLastEntered(*DataManager::getMapTemp(7));
    truck = &openMap(Routes::lastStageMapScene());
    EXPECT_TRUE(driver.expect("stage7").bounds().contains(truck->nose()));
    EXPECT_NEAR(truck->worldPosition().x, 480, 1);

    // A finger that is held keeps it driving, until the map has run out.
    driver.run("press 900,130\nwait 4");
    EXPECT_NEAR(truck->worldPosition().x, 900, 5);
    EXPECT_GE(truck->parent()->worldBounds().at(Anchor::Right).x, 959);
}

}  // namespace
}  // namespace salient
