#include <gtest/gtest.h>

#include "client/Global/BattleField.h"
#include "client/Global/RunState.h"
#include "client/Layer/TacticalMap/MapState.h"
#include "common/Data/DataManager.h"
#include "server/Game/Player.h"
#include "server/Game/Training.h"
#include "tools/drive/Battles.h"
#include "tools/drive/MapPlay.h"
#include "tools/drive/Target.h"

namespace salient {
namespace {

/// The weakest infantry, tank and artillery. A player has a fourth slot from level 20, and a fifth from level 25.
constexpr std::array kLineUp{101, 231, 161, 201, 431};
constexpr int kBattlefieldType = 5;
constexpr float kGameSpeed = 3;
constexpr double kPatience = 120;

TEST(AutoPlay, WinsEveryMapWithPlainTroopsOfItsLevel) {
    drive::Driver driver;
    driver.login("rookie", drive::Driver::Landing::Backdrop);
    for (const Row* design : DataManager::getTempData("TacticalMap")) {
        // A battlefield ends with a recorded battle, not on the map.
        if (design->integer("mapType") == kBattlefieldType) continue;
        SCOPED_TRACE(design->text("mapID"));
        const int level = design->integer("level");
        driver.editPlayer([level](server::Player& player) {
            server::setLevel(player, level);
            player.record.buyTiLi = 100;
        });
        drive::MapPlay::fieldTroops(driver, std::span(kLineUp).first(level < 20 ? 3 : level < 25 ? 4 : 5), level);
        MinMapUIPanel& panel = drive::MapPlay::open(driver, design->text("mapID"));
        Director::get().scheduler().setTimeScale(kGameSpeed);
        // A unit that falls ends auto-play.
        while (drive::MapPlay::awaitTurnOrEnd(driver, panel, kPatience)) {
            panel.aotuFigthStart();
            driver.waitUntil([] { return !mapState.GAME_AOTU_PLAY; }, "auto-play to end", kPatience);
            EXPECT_TRUE(drive::findTarget("已无法获胜").empty()) << "the way on has been overlooked";
        }
        EXPECT_FALSE(runState.GAME_INSERT_OILBOSS) << "the fuel ran out";
        EXPECT_TRUE(panel.lineUp().firstLiving()) << "the map is lost";
        driver.run("until FightEndLayer tap 480,320");  // perhaps through a talk
        driver.catchUp();
        EXPECT_TRUE(drive::findTarget("没有收到*").empty()) << "the server does not believe what was picked up";
        driver.showEmptyScene();
    }
}

TEST(AutoPlay, RunsARaceThroughItsPlayedBackBattlesToTheSettlement) {
    constexpr int kBosses = 4;
    drive::Driver driver;
    driver.login("rookie", drive::Driver::Landing::Backdrop);
    base::Random random(1);
    const VObj record = simulateBattle(drive::randomSide(random, 3), drive::randomSide(random, 1), rulesDice()).record;
    BgSnap& race = PlayerInfo::BattleFieldData.emplace().a.emplace();
    race.videos.assign(kBosses, record);
    race.battleResults.assign(kBosses, 1);

    // The cheapest walker gets furthest, and must not reach the end of the road before the last boss.
    drive::MapPlay::fieldTroops(driver, std::span(kLineUp).first(3), 1);
    const Ref<MinMapUIPanel> map = &drive::MapPlay::open(driver, "front");
    const double health = map->lineUp().totalHp();
    for (int boss = 1; boss <= kBosses; ++boss) {
        driver.waitUntil([&] { return runState.BOSS_INDEXT == boss; }, "the road to the next boss", kPatience);
        driver.waitUntil([] { return Director::get().sceneCount() == 2; }, "its battle", kPatience);
        EXPECT_EQ(map->lineUp().totalHp(), health);
    }
    driver.waitUntil([&] { return !map; }, "the settlement to take the map away", kPatience);
    EXPECT_EQ(runState.BOSS_INDEXT, kBosses);
}

TEST(AutoPlay, FuelThatRunsOutAtAnAttackWinsAStageThatAsksForIt) {
    drive::Driver driver;
    driver.login("rookie", drive::Driver::Landing::Backdrop);
    // The infantry walks two cells and could go on; the tank that takes over cannot pay for its shot.
    MinMapUIPanel& panel = drive::MapPlay::open(driver, "guided", {{"winCondition", "5"}, {"oil", "4"}});
    drive::MapPlay::awaitTurn(driver);
    panel.aotuFigthStart();
    driver.waitUntil([] { return mapState.PLAY_ACTION == MapPhase::PLAY_TOBOSS; }, "the stage to end");
    EXPECT_TRUE(panel.activeUnit().isTank());
    EXPECT_FALSE(runState.GAME_INSERT_OILBOSS);
}

}  // namespace
}  // namespace salient
