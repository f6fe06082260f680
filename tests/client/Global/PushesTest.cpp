#include "client/Global/Celebrations.h"
#include "client/Global/LevelUp.h"
#include "client/Global/MsgQueue.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Global/RedPointSystem/TaskRed.h"
#include "tests/client/Global/SignedIn.h"

namespace salient {
namespace {

using namespace PlayerInfo;
using namespace Constant::Event;
using Pushes = test::SignedIn;

TEST_F(Pushes, ValuesReachTheirOwnersAndStrangersAreSkipped) {
    const int& cardUpdates = count(NET_CARD_UPDATE);
    pushValue(Attribute::Money, 1200);
    pushValue(Attribute{99}, 5);
    pushValue(Attribute::Level, 4, AttributeOwner::Soldier, kTank);
    pushValue(Attribute::JieDuan, 2, AttributeOwner::Soldier, kTank);
    pushValue(Attribute::Level, 9, AttributeOwner::Soldier, Id{404});
    pushValue(Attribute::Level, 3, AttributeOwner::Leader, kCommander);
    pushValue(Attribute::Level, 8, AttributeOwner::Leader, Id{});

    EXPECT_EQ(state.player.money, 1200);
    EXPECT_EQ(state.player.level, 10);
    EXPECT_EQ(findCard(kTank)->level, 4);
    EXPECT_EQ(findCard(kTank)->jieDuan, 2);
    EXPECT_EQ(cardUpdates, 2) << "also for the stranger, but not for the stage";
    EXPECT_EQ(state.currentLeader->level, 3);
    EXPECT_EQ(state.currentLeader->expOfUpgrade, 118);
    EXPECT_EQ(getCommanderByID(115)->level, 0);
}

TEST_F(Pushes, WhatIsShownFollowsAllThatAFrameChanges) {
    std::vector<int> shown;
    Node* screen = director.runningScene()->emplace<Node>();
    keepShown(screen, [&] { shown.push_back(state.player.money + state.player.gold); });
    NetworkManager::route(
        Packet::push(AttributeChangeNotify{.owner = AttributeOwner::Player, .xhpType = Attribute::Money, .tar = 1200}));
    pushValue(Attribute::Gold, 34);
    noteTitle(5);
    settle();
    EXPECT_EQ(shown, (std::vector{0, 1234, 1234, 1234})) << "the last time for the red points that follow from it";

    screen->removeFromParent();
    pushValue(Attribute::Gold, 35);
    EXPECT_EQ(shown.size(), 4u);
}

TEST_F(Pushes, CardsComeChangeAndGo) {
    pushPlaces({place(Location::Soldier, 4, 11401, 1, kInfantry)});
    SoldierSnap grown = card(kInfantry, 101), recruit = card(Id{9}, 401), stranger = card(Id{404}, 401);
    grown.level = 5;
    grown.hpMax = 0;
    grown.cardStatus = stranger.cardStatus = CardStatus::ValuesChanged;
    recruit.cardStatus = CardStatus::Added;
    push(SoldierChangeNotify{.soldierSnapList = {stranger, grown, recruit}});

    EXPECT_EQ(findCard(kInfantry)->level, 5);
    EXPECT_EQ(findCard(kInfantry)->hpMax, 1000);
    EXPECT_EQ(findCard(kInfantry)->soldierEquipslotList.size(), 1u);
    EXPECT_TRUE(findCard(Id{9}));
    EXPECT_FALSE(findCard(Id{404}));

    push(SoldierRemoveNotify{.type = 2, .soldierIDs = {kGun}});
    push(SoldierRemoveNotify{.type = 3, .soldierIDs = {kTank}});
    push(SoldierRemoveNotify{.type = 1, .soldierIDs = {kInfantry}});
    EXPECT_TRUE(findCard(kGun));
    EXPECT_FALSE(findCard(kTank) || findCard(kInfantry));
    ASSERT_EQ(state.formationGridSnapList.size(), 1u);
    EXPECT_EQ(state.formationGridSnapList[0].soldierID, kTank);
    pushValue(Attribute::Money, 1);  // The red points now walk a line-up that names a card which is gone.
}

TEST_F(Pushes, EachKindOfPlaceIsFilledAndEmptied) {
    const int& bagUpdates = count(NET_BAG_UPDATE);
    const auto rifle = place(Location::Soldier, 0, 11001, 1, kInfantry);
    const auto pistol = place(Location::Leader, 0, 30003, 1, kCommander);
    pushPlaces({place(Location::Bag, 0, 9119, 3), place(Location::Bag, 5, 9119, 4), rifle, pistol,
                place(Location::Fragment, 0, 40031, 1), place(Location::Fragment, 0, 40031, 2),
                place(Location::Soldier, 0, 11001, 1, Id{404})});
    EXPECT_EQ(bagUpdates, 3);
    EXPECT_EQ(getBagItemCountByID(9119), 7);
    EXPECT_EQ(getBagItemBySlot(5)->count, 4);
    EXPECT_EQ(findCard(kInfantry)->soldierEquipslotList.size(), 1u);
    EXPECT_EQ(state.currentLeader->equipSnapList.size(), 1u);
    ASSERT_EQ(state.commanderEquipSplictList.size(), 1u);
    EXPECT_EQ(state.commanderEquipSplictList[0].count, 2);

    pushPlaces({place(Location::Bag, 0, 9119, 0), emptied(rifle), emptied(pistol)});
    EXPECT_EQ(state.bagGridList.size(), 2u);
    EXPECT_EQ(getBagItemByType(Constant::GoodsType::SPECIAL).size(), 1u);
    EXPECT_TRUE(findCard(kInfantry)->soldierEquipslotList.empty());
    EXPECT_TRUE(state.currentLeader->equipSnapList.empty());

    push(BagChangeNotify{.isReset = true});
    EXPECT_EQ(getBagItemCountByID(9119), 0);
}

TEST_F(Pushes, OnlyOneCommanderIsEverInUse) {
    push(LeaderChangeNotify{
        .leaderSnaps = {{.leaderID = Id{8}, .tempID = 115, .jieDuan = 2, .isUse = 1}, {.tempID = 5}}});
    EXPECT_EQ(state.currentLeader->leaderTempID, 115);
    EXPECT_FALSE(getCommanderByID(120)->isFight);

    const int& updates = count(NET_COMMANDER_UPDATE);
    for (Id id : {Id{8}, Id{404}, Id{}, kCommander}) updateInUseCommander(id);
    settle();
    EXPECT_EQ(updates, 1);
    EXPECT_EQ(state.currentLeader, getCommanderByID(120));
    EXPECT_FALSE(getCommanderByID(115)->isFight);
}

TEST_F(Pushes, ALevelUpShowsItsPopupAfterTheSweepUnlessAResultScreenIsOpen) {
    const LevelUpInfo info = describeLevelUp(18, 21);
    EXPECT_EQ(std::tuple(info.lastOnBattle, info.curOnBattle, info.lastControl, info.curControl),
              std::tuple(3, 4, 38, 42));

    const auto popup = [&] { return director.runningScene()->tryChild<LevelUpPopup>(9191); };
    const int& closes = count(NET_LEVEL_UPDATE_CLOSE);
    PlayerInfo::POP_LVUP_LAYER = false;
    pushValue(Attribute::Level, 11);
    EXPECT_FALSE(popup());
    EXPECT_EQ(state.player.expOfUpgrade, 2701);

    PlayerInfo::POP_LVUP_LAYER = true;
    PlayerInfo::WIPE_OUT_TIMES = 3;
    pushValue(Attribute::Level, 12);
    director.stepFor(5);
    EXPECT_FALSE(popup());
    director.stepFor(5);
    EXPECT_TRUE(popup());

    PlayerInfo::WIPE_OUT_TIMES = 0;
    pushValue(Attribute::Level, 13);
    director.stepFor(9);
    EXPECT_TRUE(popup()) << "the replaced popup's time limit has gone with it";
    director.stepFor(1.5);
    EXPECT_FALSE(popup());
    EXPECT_EQ(closes, 1);

    pushValue(Attribute::Level, 14);
    tap({480, 320});
    tap({480, 320});
    EXPECT_FALSE(popup());
    EXPECT_EQ(closes, 2);

    Node* reward = director.runningScene()->emplace<Node>();
    Celebrations::begin(*reward);
    pushValue(Attribute::Level, 15);
    pushValue(Attribute::Level, 16);
    EXPECT_FALSE(popup());
    reward->removeFromParent();
    director.stepFor(3);
    EXPECT_TRUE(shows("14") && shows("16")) << "the first of two that waited was not told";
}

TEST_F(Pushes, TheFightValueIsCountedToItsNewValueAndThenLeaves) {
    push(FightValueNotify{.orgFightValue = 1000, .curFightValue = 1100});
    EXPECT_TRUE(shows("+100"));
    push(FightValueNotify{.orgFightValue = 1100, .curFightValue = 1000});
    director.stepFor(1);
    EXPECT_TRUE(shows("-100") && shows("1000") && !shows("+100"));
    EXPECT_EQ(state.fightValue, 1000);
    director.stepFor(1);
    EXPECT_FALSE(shows("1000"));
}

/// The first template row that a fixed query finds.
Row rowOf(std::string_view query) {
    return DataManager::getDataBySQLString(query).at(0);
}

TEST_F(Pushes, ATaskAnnouncesItsProgressAndQueuesItsCompletion) {
    const Row row = rowOf("SELECT * FROM TaskTemp WHERE isJumpUI = 1 AND Tasktype = 1");
    const int id = row.integer("tempID");
    const auto pushTask = [&](ProgressStatus status, int progress, int finish) {
        push(TaskChangeNotify{.taskSnaps = {{Id{1}, id, progress, progress, finish, 0, status}}});
    };
    pushTask(ProgressStatus::Changed, 0, 1);
    EXPECT_TRUE(state.newTaskSnaps.empty()) << "a claimed task does not come back";

    pushTask(ProgressStatus::New, 3, 0);
    pushTask(ProgressStatus::Changed, 5, 0);
    const int target = row.integer(row.integer("conditionOne") != 0 ? "conditionOne" : "conditionTwo");
    EXPECT_TRUE(shows(fmt::format("任务:{}+2(5/{})", row.text("title"), target)));
    EXPECT_TRUE(MsgQueue::getMsg().empty());
    EXPECT_FALSE(TaskRed::isHasRed());

    pushTask(ProgressStatus::Changed, 6, 1);
    ASSERT_EQ(state.newTaskSnaps.size(), 1u);
    EXPECT_TRUE(state.newTaskSnaps[0].isNew);
    EXPECT_TRUE(TaskRed::isHasRed());
    EXPECT_EQ(MsgQueue::takeMsg().value().highLightTempID, id);
    EXPECT_FALSE(MsgQueue::takeMsg());
}

TEST_F(Pushes, OnlyTheBestRewardedAchievementOfAnAttributeCounts) {
    const auto rows =
        DataManager::getDataBySQLString("SELECT * FROM ChengJiu WHERE attributeType = 2 ORDER BY attributeNumber");
    ASSERT_GE(rows.size(), 2u);
    const auto pushAchievement = [&](const Row& row, int reward) {
        push(AttainmentNotify{.attainmentSnaps = {{.tempID = row.integer("tempID"), .finish = 1, .reward = reward}}});
    };
    pushAchievement(rows.front(), 1);
    pushAchievement(rows.back(), 0);
    EXPECT_EQ(state.attainmentAddtions.physicAttack, rows.front().number("attributeNumber") / 1000);
    EXPECT_TRUE(CommonRedPoint::has(CommonRedPoint::Type::Achievement));

    pushAchievement(rows.back(), 1);
    EXPECT_EQ(state.attainmentAddtions.physicAttack, rows.back().number("attributeNumber") / 1000);
    EXPECT_FALSE(CommonRedPoint::has(CommonRedPoint::Type::Achievement));
}

}  // namespace
}  // namespace salient
