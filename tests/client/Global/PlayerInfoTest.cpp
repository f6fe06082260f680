/*
 * Plays the server's part for a signed-in client. A test pushes notices or changes the local
 * state, answers the requests that the client sends, steps the director, and then checks the
 * player state, the events counted and the texts shown. Much of what is touched is global: the
 * player state, the run state, the chosen server and the preferences. Several tests therefore
 * check what a new login, a lost connection or a new run must clear and what has to stay.
 */
#include "base/Clock.h"
#include "client/Com/Constant.h"
#include "client/Global/BattleOptions.h"
#include "client/Global/CardRows.h"
#include "client/Global/ChosenServer.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/Login.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerState.h"
#include "client/Global/RedPointSystem/Affordable.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Global/RunState.h"
#include "client/Global/Settings.h"
#include "client/Global/Stamina.h"
#include "client/Global/Troops.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "common/Protocol/Guide.h"
#include "common/Protocol/Mall.h"
#include "common/Protocol/Notice.h"
#include "common/Protocol/Share.h"
#include "common/Protocol/Vip.h"
#include "engine/Files/Preferences.h"
#include "tests/client/Global/SignedIn.h"

namespace salient {
namespace {

using namespace PlayerInfo;
using namespace Constant::Event;

// Adds to the signed-in client a way to press the confirm button of an open message box.
class PlayerState : public test::SignedIn {
protected:
    void confirmBox() {
        // Gives the box time to open before its button's position is taken.
        director.stepFor(1);
        for (Node* child : director.runningScene()->children()) {
            // Returns after the first box, so the failure below is reached only if the scene has
            // none among its direct children.
            if (auto* box = dynamic_cast<TipsWindow*>(child)) return tap(box->buttonOk()->worldBounds().center());
        }
        FAIL() << "no message box is open";
    }
};

TEST_F(PlayerState, ASecondSnapshotAddsNoHandlersAndAnotherLoginInheritsNothing) {
    // This is a reference to a running count, so it can be read again after later events.
    const int& updates = count(NET_PLAYER_UPDATE);
    playerState().NewFormation = {kTank};
    runState.PLAY_MAPID = 7;
    CommonRedPoint::add(CommonRedPoint::Type::Arena);
    chosenServer.GAME_CUR_SERVER_ID = 2;

    // Neither call may add a second set of handlers, or the one push of gold below would be
    // counted more than once. The formation and the map stay, since the player is the same.
    update({});
    update(snapshot());
    pushValue(Attribute::Gold, 5);
    EXPECT_EQ(updates, 1);
    EXPECT_TRUE(state.NewFormation && runState.PLAY_MAPID == 7);

    auto other = snapshot();
    // Another playerID means another login, which clears what belonged to the last player. The
    // chosen server is no part of that and stays.
    other.player = TPlayer{.playerID = Id{10002}, .credit = 115};
    other.leaderSnapList = {{.leaderID = Id{70}, .tempID = 115, .jieDuan = 1, .isUse = 1}};
    update(other);
    EXPECT_FALSE(state.NewFormation || runState.PLAY_MAPID == 7 || CommonRedPoint::has(CommonRedPoint::Type::Arena));
    EXPECT_FALSE(getCommanderByID(120)->isUnLock);
    EXPECT_EQ(getCommanderByID(120)->needsCount, 20);
    EXPECT_EQ(chosenServer.GAME_CUR_SERVER_ID, 2);
}

TEST_F(PlayerState, ADroppedSocketIsResumedWithTheStoredToken) {
    Game::setProtected(Constant::KEY_GAME_TOKEN, "secret");
    chosenServer = {.GAME_SERVER_IP_ADDRESS = "127.0.0.1", .GAME_SERVER_IP_PORT = server.port()};
    server.hangUp();
    // The connection is a real socket, so it is not known in which frame the loss will be noticed.
    test::repeatUntil([&] { director.step(); }, [&] { return shows("与服务器连接断开") || shows("连接错误"); });
    confirmBox();
    server.accept();
    test::repeatUntil([&] { director.step(); }, [&] { return Game::traffic().requests > 0; });
    EXPECT_EQ(answer<ReconnectRequest>({.isConnect = 1}).token, "secret");

    EXPECT_TRUE(director.runningScene()->tryChild("LoadingWidget")) << "the state is out of date";
    // The answer arrives while another scene covers the one with the loading widget. The widget
    // must still be gone once its scene is back.
    director.pushScene(std::make_unique<Scene>());
    answer<EnterGameRequest>();
    director.popScene();
    director.step();
    EXPECT_FALSE(director.runningScene()->tryChild("LoadingWidget"));
    // The handlers must have survived the reconnect, or the gold would not arrive.
    pushValue(Attribute::Gold, 5);
    EXPECT_EQ(state.player.gold, 5);
}

TEST_F(PlayerState, AFailedReconnectIsOfferedAnewAndARefusedOneEndsTheLogin) {
    chosenServer = {.GAME_SERVER_IP_ADDRESS = "127.0.0.1", .GAME_SERVER_IP_PORT = test::Peer::kDeadPort};
    // Watches the scene without keeping it alive, so that the end of the login can be seen to free
    // the covered scene too.
    const Ref<Scene> covered = director.runningScene();
    director.pushScene(std::make_unique<Scene>());
    director.step();
    EventHelper::sendEvent(NETSTATE_CHANGE, SocketCode::MoveFailed);
    settle();
    EXPECT_TRUE(shows("未知错误7"));
    confirmBox();
    test::repeatUntil([&] { director.step(); }, [&] { return shows("连接错误"); });
    // A failed attempt leaves the login in place. Only the server's refusal further down ends it.
    EXPECT_TRUE(isLoggedIn());

    chosenServer.GAME_SERVER_IP_PORT = server.port();
    confirmBox();
    server.accept();
    test::repeatUntil([&] { director.step(); }, [&] { return Game::traffic().requests > 0; });
    answer<ReconnectRequest>({.isConnect = 0});
    test::repeatUntil([&] { director.step(); }, [] { return !state.player.playerID; });
    EXPECT_FALSE(isLoggedIn() || covered);

    // Signing in after a forced end must register the handlers once again, neither leaving them
    // out nor doubling them.
    update(snapshot());
    const int& updates = count(NET_PLAYER_UPDATE);
    pushValue(Attribute::Gold, 5);
    EXPECT_EQ(updates, 1);
}

TEST_F(PlayerState, WhoIsThrownOutByAnotherLoginIsToldSoAndDoesNotReconnect) {
    // The warning comes before the socket closes, so its text has to win over the usual offer to
    // reconnect.
    push(WarningNotify{.type = Warning::TakenOver, .tip = "您的账号已在别处登录"});
    EventHelper::sendEvent(NETSTATE_CHANGE, SocketCode::Closed);
    settle();
    EXPECT_TRUE(shows("您的账号已在别处登录"));
    confirmBox();
    test::repeatUntil([&] { director.step(); }, [] { return !state.player.playerID; });
    EXPECT_FALSE(isLoggedIn());
}

TEST_F(PlayerState, TheStartScreenTellsNoLossInWhateverFrameTheLoginEnds) {
    // The range makes the login end before, during and after the moments in which the message box
    // opens.
    for (int frames = 5; frames < 40; ++frames) {
        EventHelper::sendEvent(NETSTATE_CHANGE, SocketCode::Closed);
        for (int left = frames; left > 0; --left) director.step();
        ASSERT_TRUE(shows("与服务器连接断开"));
        // Scheduled rather than called, so that the login ends inside a frame, while the director
        // is at work.
        director.scheduler().after(Owner::none(), 0, endLogin);
        director.stepFor(0.1f);
        ASSERT_FALSE(isLoggedIn() || shows("与服务器连接断开")) << frames;
        // The next round needs a player who is logged in.
        update(snapshot());
    }
}

TEST_F(PlayerState, AWarningOfTooFewDiamondsOffersARecharge) {
    push(WarningNotify{.type = Warning::OfferRecharge, .tip = "钻石不足"});
    EXPECT_TRUE(shows("钻石不足") && shows("去充值"));
}

TEST_F(PlayerState, StaminaIsOfferedAtTheDaysPrice) {
    buyPower();
    // Two purchases are already made, which is all that this level allows, but a higher one would
    // allow more.
    answer<VipFunTimesRequest>({.buyPower = 2});
    EXPECT_TRUE(shows("今日购买次数已用完，提升VIP等级可增加次数"));

    int bought = 0;
    bool hasPointed = false;
    // The second callback receives the confirm button, the first one runs when the purchase is
    // done.
    buyPower([&] { ++bought; }, [&](Node* button) { hasPointed = shows("确定", button); });
    playerState().player.vipLevel = 1;
    answer<VipFunTimesRequest>({.buyPower = 2});
    EXPECT_TRUE(shows("是否花费100钻石购买80体力?"));
    confirmBox();
    EXPECT_TRUE(hasPointed);
    // Pressing the button only sends the request. The purchase counts once the server has agreed.
    EXPECT_EQ(bought, 0);
    answer<BuyPowerRequest>({.result = 1});
    EXPECT_EQ(bought, 1);
    EXPECT_TRUE(shows("购买成功"));

    playerState().player.vipLevel = 12;
    buyPower();
    answer<VipFunTimesRequest>({.buyPower = 14});
    EXPECT_TRUE(shows("今日购买次数已用完")) << "no higher level sells more";
}

TEST_F(PlayerState, NoRecordsNumberIsTooLarge) {
    constexpr int kMost = std::numeric_limits<int>::max();
    answer<GetAllGuideRequest>({.guideSteps = {Lesson::Last, kMost}});
    EXPECT_FALSE(HelpLogic::isOn(Lesson::FirstStage));
    // The sum of the two does not fit an int, so the result has to stop at the largest one.
    playerState().player.tiLi = playerState().player.buyTiLi = kMost;
    EXPECT_EQ(stamina(), kMost);
    CardData card = DataManager::getDataBySoldierID(kInfantry).value();
    // There is no stage after this one, and adding 1 to look for it would overflow.
    card.serverData.jieDuan = kMost;
    EXPECT_FALSE(Affordable::toAdvance(card));
}

TEST_F(PlayerState, FreeDrawsAreCountedDownInRealTimeAndAnnouncedOnce) {
    const int& announcements = count(DEPOT_FREE_TIMEUP);
    // At this scale 4 seconds would pass for 12 and use up the 5 second countdown. The zero below
    // shows that the countdown ignores the scale.
    director.scheduler().setTimeScale(3);
    CommonRedPoint::add(CommonRedPoint::Type::Shop);
    answer<GetExtractCardRequest>({.leftTimes = {1, 5}, .freeTime = 0});
    EXPECT_FALSE(CommonRedPoint::has(CommonRedPoint::Type::Shop)) << "nothing is free";
    director.stepFor(4);
    EXPECT_EQ(announcements, 0) << "the first pool has no free draws left";
    director.stepFor(2);
    EXPECT_TRUE(CommonRedPoint::has(CommonRedPoint::Type::Shop));
    CommonRedPoint::remove(CommonRedPoint::Type::Shop);
    // With the red point removed, a second announcement would show up here.
    director.stepFor(5);
    EXPECT_EQ(announcements, 1);
}

TEST_F(PlayerState, ANewDayIsAnnouncedOnceThoughTheServerTellsItTwice) {
    const int& days = count(NET_DAY_BEGAN);
    constexpr RedPointNotify kSignIn{.key = CommonRedPoint::Type::DaliySign};
    for (int day = 1; day <= 2; ++day) {
        // One day in milliseconds: 24 * 60 * 60 * 1000.
        base::Clock::advance(86'400'000);
        push(kSignIn);
        director.stepFor(1);
        answer<RedPointRequest>();
        // The same notice comes again after the answer, on the same day, and must not count as
        // another one.
        push(kSignIn);
        EXPECT_EQ(days, day);
    }
}

TEST_F(PlayerState, ASavedLineUpChangesTheStatsOnlyOnceTheServerAgrees) {
    pushPlaces({place(Location::Soldier, 0, 11001, 1, kInfantry)});
    // The index plus 1 is the slot, so kGun goes to slot 9. An empty Id leaves its slot free.
    const std::vector ids{kInfantry, Id{}, kTank, Id{}, Id{}, Id{}, Id{}, Id{}, kGun};
    updateFormation(ids);
    EXPECT_EQ(answer<ChangeFormationRequest>({.result = 0}).formationGridSnaps.size(), 9u);
    // The server refused, so the two places from before must be unchanged.
    EXPECT_EQ(state.formationGridSnapList.size(), 2u);

    playerState().NewFormation = {kTank};
    updateFormation(ids);
    answer<ChangeFormationRequest>({.result = 1});
    EXPECT_EQ(DataManager::getFormationGrid().at(9).serverData.soldierID, kGun);
    // The strip keeps the order it had, and cards that are new to the line-up follow in the order
    // of their slots.
    EXPECT_EQ(state.NewFormation, (std::vector{kTank, kInfantry, kGun}));
    const SoldierProperty stats = Tool::soldierProperty(kInfantry);
    EXPECT_EQ(stats.white.physicAttack, 210 + 20 + 20 + 10) << "level, star, rifle and commander";
    EXPECT_EQ(stats.green.physicAttack, 15) << "the squad's six per cent";
    // A bare template has neither star nor rifle, so only the base value and the commander count.
    EXPECT_EQ(Tool::soldierProperty(101).total().physicAttack, 210 + 10);

    updateFormation({kInfantry, kTank, Id{}, Id{}, Id{}, Id{}});
    // Six slots are named, but the request still ends with the card in slot 9.
    EXPECT_EQ(answer<ChangeFormationRequest>({.result = 1}).formationGridSnaps.back().soldierID, kGun)
        << "a slot that is not named keeps its card";
}

TEST_F(PlayerState, AMapBattleFieldsTheFirstSixOfTheStripTheHiredUnitAmongThem) {
    playerState().formationGridSnapList.clear();
    playerState().NewFormation.emplace();
    for (Byte serial = 1; serial <= 7; ++serial) {
        const Id id{100 + serial};
        playerState().soldierSnapList[id] = card(id, 401);
        playerState().formationGridSnapList.push_back({serial, id});
        // Inserting at the front turns the order around: the strip runs from 107 down to 101,
        // while the slots run from 1 to 7.
        playerState().NewFormation->insert(playerState().NewFormation->begin(), id);
    }
    playerState().emPloy = HiredUnit{.snap = card(Id{500}, 133)};
    EXPECT_TRUE(Tool::createPlayerCard().at(Slot::s9).isEm);
    EXPECT_FALSE(Tool::createPlayerCard().at(Slot::s9).soldierSnap);
    // Slot 3 already holds card 103, so the hired unit falls back to slot 9.
    playerState().emPloy->pos = 3;
    EXPECT_FALSE(Tool::createPlayerCard().at(Slot::s3).isEm) << "a card that has taken his slot keeps it";
    EXPECT_TRUE(Tool::createPlayerCard().at(Slot::s9).isEm);
    playerState().emPloy->pos.reset();

    runState.NEED_RETURN_MAP = true;
    const PlayCard army = Tool::createPlayerCard();
    // The hired unit takes one of the six places. The strip fills the other five with cards 107 to
    // 103, so slots 2 and 1 are left out.
    EXPECT_EQ(army.size(), 6u);
    EXPECT_TRUE(army.at(Slot::s9).isEm && !army.contains(Slot::s2));
    EXPECT_EQ(Tool::createPlayerCardFormation().size(), 7u);
    EXPECT_EQ(Tool::getTempIdInFormation(401), TemplateUse::InFormation);
    EXPECT_EQ(Tool::getTempIdInFormation(101), TemplateUse::Owned);
    // A hired unit fights in the army but does not count as owned.
    EXPECT_EQ(Tool::getTempIdInFormation(133), TemplateUse::NotOwned);
}

TEST_F(PlayerState, FeaturesAndSlotsOpenByLevel) {
    using namespace OpenControl;
    EXPECT_TRUE(getData(func::sports) && getData(func::warehouse));
    // Asking without a tip gives the reason in the result and shows nothing. The text appears only
    // with Tip::Show.
    EXPECT_EQ(getData(func::zhanchang).code, type::isLessLv);
    EXPECT_FALSE(shows("此功能11级开放!"));
    EXPECT_EQ(getData(func::zhanchang, Tip::Show).openlevel, 11);
    EXPECT_TRUE(shows("此功能11级开放!"));

    // Level 19 is the last with three slots. A next level of 0 says that there are no more slots
    // to open.
    for (const auto& [level, slots, next] : {std::tuple{19, 3, 20}, {20, 4, 25}, {100, 9, 0}}) {
        playerState().player.level = level;
        EXPECT_EQ(getFormationCount().count, slots);
        EXPECT_EQ(getFormationCount().nextLevel, next);
    }
    EXPECT_EQ(getOpenLevel(6), 30);
    EXPECT_FALSE(getOpenLevel(10));
}

TEST_F(PlayerState, TheSpeedButtonCyclesThroughTheOpenSpeedsAndIsRemembered) {
    // The order of the rows matters, as each press starts from the speed that the last one left.
    // Level 2 has one speed, level 3 has two and level 15 has three, and after the highest it
    // starts again at 1.
    for (const auto& [level, speed] : {std::pair{2, 1}, {3, 2}, {3, 1}, {15, 2}, {15, 3}, {15, 1}, {15, 2}}) {
        playerState().player.level = level;
        Tool::setGameSpeed();
        EXPECT_EQ(director.scheduler().timeScale(), speed) << level;
    }
    EXPECT_EQ(engine::preferences::getFloat("1000110001GameSpeed"), 2);
    // Sets the running speed back to 1 but leaves the stored 2, which the next call brings back.
    Tool::setInitGameSpeed();
    EXPECT_EQ(director.scheduler().timeScale(), 1);
    Tool::setSaveGameSpeed();
    EXPECT_EQ(director.scheduler().timeScale(), 2);
}

TEST_F(PlayerState, OneTicketPaysForAWholeRunOfAutoBattle) {
    EXPECT_FALSE(Tool::canAutoFight());
    pushPlaces({place(Location::Bag, 2, 9119), place(Location::Bag, 6, 9119)});
    playerState().player.level = 3;
    // Having tickets is not enough while the level is below 4.
    EXPECT_FALSE(Tool::canAutoFight());
    playerState().player.level = 4;
    EXPECT_TRUE(Tool::canAutoFight());
    // Two slots hold a ticket, and the one from slot 6 is used.
    EXPECT_EQ(answer<UseGoodsRequest>().slotNum, 6);

    playerState().bagGridList.clear();
    // The bag is empty now, but the ticket already used still covers this run.
    EXPECT_TRUE(Tool::canAutoFight());
    // A new run needs a ticket of its own, and none is left.
    runState.begin(MapType::TacticalMap, ResultMode::Stage, 1);
    EXPECT_FALSE(Tool::canAutoFight());
}

TEST_F(PlayerState, ANewClientVersionForgetsTheResourceVersion) {
    engine::preferences::erase("ver_1.0.0");  // as if this client version had never run
    Tool::setCurrentVersion("0.9");
    // The stored 0.9 counts as left over from another client version and is dropped. A version set
    // after that is kept.
    EXPECT_EQ(Tool::getCurrentVersion(), "");
    Tool::setCurrentVersion("1.0.1");
    EXPECT_EQ(Tool::getCurrentVersion(), "1.0.1");
}

}  // namespace
}  // namespace salient
