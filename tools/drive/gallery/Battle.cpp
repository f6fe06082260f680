/*
 * Stages fights in chosen states: deployment, skills in play and the end of the rounds. Three ways
 * lead into a battle: a stage entered through a server request, a boss met on an empty scene
 * without one, and random armies, either simulated or played back from a record. Several openers
 * then wait for a label or a node that marks the moment to show. The random armies have fixed
 * seeds, so a run meets the same sides again. The opening battle and the boss entrance stand apart
 * and use none of these ways.
 */
#include "client/Com/Routes/OpeningBattle.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerState.h"
#include "client/Global/Settings.h"
#include "client/Global/Troops.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Transition/EnterBossAnimation.h"
#include "common/Data/DataManager.h"
#include "common/Rules/RecordWriter.h"
#include "tools/drive/Battles.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

constexpr int kFirstStage = 1;
constexpr int kBossStage = 6001;

/// Enters a stage that is a battle, as the campaign does.
FightLayer& enterStage(Driver& driver, int stageID, PlayCard army = Tool::createPlayerCard()) {
    // The request goes out before the battle opens, and the boss is not passed in: it is read from
    // the stage's winDemand in the map table. The army is taken by value and moved on, so a caller
    // can hand over an altered one, as the stalemate does.
    EnterGuanKaRequest request;
    request.guanKaTempID = stageID;
    NetworkManager::sendPack(request);
    const int bossID = DataManager::getMapTemp(stageID)->integer("winDemand");
    return openBattle(driver, {.bossID = bossID, .guankaID = stageID, .playCard = std::move(army)});
}

/// The boss of a chapter, without its talk and without the server.
FightLayer& meetBoss(Driver& driver) {
    driver.pushEmptyScene();
    return openBattle(
        driver, {.bossID = kBossStage, .guankaID = kBossStage, .isOnMap = true, .playCard = Tool::createPlayerCard()});
}

/// Two full armies, of which only the given orders are played.
void playOrders(Driver& driver, const std::function<void(RecordWriter&)>& write) {
    // The simulation is needed only for a complete record of two sides of nine; its orders are
    // then overwritten by those the callback wrote. The writer must be ended before the record is
    // played, since end is what yields the orders.
    base::Random random(1);
    VObj record = simulateBattle(randomSide(random, 9), randomSide(random, 9), rulesDice()).record;
    RecordWriter writer;
    write(writer);
    record.orders = writer.end(Side::Left);
    driver.pushEmptyScene();
    openBattle(driver, playbackOf(record));
    driver.expect("roundLabel");
    driver.tapAt(Director::get().visibleRect().center());
}

const Exhibit deployment{"FightLayer", "rookie", [](Driver& driver) { enterStage(driver, kFirstStage); }, 2.5f};

/// One unit that does not fall and hardly hurts anybody, so that the rounds run out.
const Exhibit stalemate{"FightLayer-stalemate", "rookie",
                        [](Driver& driver) {
                            constexpr int kEndlessHp = 100'000;
                            PlayCard army = Tool::createPlayerCard(MainStats{.hpMax = 12'000, .physicAttack = -95});
                            // Keeps the first unit and drops the rest; the army must not be empty,
                            // or std::next would step past its end. The unit's hp is then set to
                            // 100,000, far above the hpMax of 12,000 passed in when the army was
                            // made.
                            army.erase(std::next(army.begin()), army.end());
                            army.begin()->second.hp = kEndlessHp;
                            enterStage(driver, kFirstStage, std::move(army));
                        },
                        2.5f};

const Exhibit guide{"FightLayer-guide", "new",
                    [](Driver& driver) {
                        driver.run("troops 1 401 431");
                        // The lesson starts before the stage is entered, so the battle opens with
                        // it already running.
                        HelpLogic::begin(Lesson::Deployment);
                        enterStage(driver, kFirstStage);
                    },
                    2.7f};

const Exhibit range{"FightLayer-range", "veteran", [](Driver& driver) {
                        // Set before the battle is opened, so that the field finds the value from
                        // the start.
                        Tool::setBoolForKey("isHideArmyInfo", false);
                        FightLayer& battle = meetBoss(driver);
                        driver.expect("s1");
                        driver.tap(battle.field().half(Side::Left).army().front()->name());
                    }};

const Exhibit versus{"FightLayer-versus", "veteran",
                     [](Driver& driver) {
                         meetBoss(driver);
                         startBattle(driver);
                     },
                     1};

const Exhibit boss{"FightLayer-boss", "veteran",
                   [](Driver& driver) {
                       meetBoss(driver);
                       startBattle(driver);
                       driver.expect("hurtAddUI", 30);
                   },
                   0.4f};

/// Starts a simulated battle, and gives the commander his own skills back.
void simulate(Driver& driver, base::Random random, int troops, std::optional<WuxianInfo> run = {}) {
    // A copy, taken before the simulation is set up. It is written back to the stored commander
    // after openBattle and before startBattle, so that the fight begins with these skills.
    const std::vector<SkillSnap> own = PlayerInfo::state.currentLeader->skillSnapList;
    FightArgs args = simulationOf(randomSide(random, troops), randomSide(random, troops));
    args.wuxianInfo = std::move(run);
    openBattle(driver, std::move(args));
    storedOwnedCommander(PlayerInfo::state.currentLeader->leaderID)->skillSnapList = own;
    startBattle(driver);
}

const Exhibit endless{
    "FightLayer-endless", "veteran",
    [](Driver& driver) {
        simulate(driver, base::Random(2), 6, WuxianInfo{.snap = {12, 30, 20, 10, 5}, .total = 47, .level = 12});
        driver.expect("skillLightBtn", 90);
    },
    0.5f};

const Exhibit groups{"FightLayer-combinations", "veteran",
                     [](Driver& driver) {
                         simulate(driver, base::Random(1), 9);
                         driver.expect("GroupSkillShow>Node");
                     },
                     0.6f};

const Exhibit banner{"FightLayer-commander", "veteran",
                     [](Driver& driver) {
                         playOrders(driver, [](RecordWriter& record) {
                             record.commanderSkill(Side::Right, 20079, 30792, Side::Left, {{"a5", {{141, "500"}}}});
                         });
                         driver.expect("BattleHalf>CommanderAvatar", 30);
                     },
                     0.6f};

const Exhibit converge{"FightLayer-convergence", "veteran",
                       [](Driver& driver) {
                           playOrders(driver, [](RecordWriter& record) {
                               record.convergeFire(Side::Left, 20031, 30312, {"b5", {{-99, "90,80,70"}}});
                           });
                           driver.expect("BattleHalf>CommanderAvatar", 30);
                       },
                       3.2f};

const Exhibit bombing{"FightLayer-bombing", "veteran",
                      [](Driver& driver) {
                          // Names the last round at once, so playback gets there with a single
                          // order instead of fighting through the rounds before it.
                          playOrders(driver, [](RecordWriter& record) { record.newRound(kRecordRoundLimit); });
                          driver.expect("ShowText", 30);
                      },
                      1.95f};

const Exhibit opening{"FightLayer-opening", "",
                      [](Driver& driver) {
                          Director::get().replaceScene(Routes::openingBattleScene());
                          driver.run("until HelpLayer tap 480,320");
                      },
                      0.6f};

const Exhibit entrance{"EnterBossAnimation", "",
                       [](Driver& driver) { driver.scene().emplace<EnterBossAnimation>("铁颚"); }, 1};

}  // namespace
}  // namespace drive
