/*
 * Shows the pages that follow a battle, without fighting one. Each helper sets up what its page
 * reads, in the run state, on the server or in the arguments of the route, and then adds the page
 * to an empty scene. Stage and field battles need all three to name the same stage, while
 * robberies, encounters and arena battles bring their data along in the arguments. The win
 * exhibits then tap on from page to page.
 */
#include "client/Com/Routes/Result.h"

#include "client/Global/RunState.h"
#include "client/Layer/Result/ZhaoyuStartLayer.h"
#include "client/Network/NetworkManager.h"
#include "common/Data/Campaign.h"
#include "server/Game/Awards.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;
using enum FightOutcome;

constexpr int kFirstStage = 1;
constexpr int kHardStage = 6001;
constexpr int kFragment = 40031;
const std::vector<Award> kAwards{server::coins(1200), server::goods(8302, 1), server::troopFragments(132, 2)};

/// A clean battlefield, as a battle without a map leaves it.
void endBattleOf(Driver& driver, int stage, ResultMode mode = ResultMode::Stage) {
    // Empties the scene first, since show() adds the page to the scene that the driver holds at
    // that moment.
    driver.showEmptyScene();
    runState.begin(MapType::Battle, mode, stage);
    // Sets the health at the end equal to the maximum, 1 of 1, so the battle counts as ended at
    // full health and the maximum is not 0.
    runState.GAME_PLAY_MAXHP = runState.GAME_END_HP = 1;
}

void show(Driver& driver, std::unique_ptr<Node> result) {
    driver.scene().add(std::move(result));
}

void winStage(Driver& driver) {
    endBattleOf(driver, kFirstStage);
    // Enters the stage on the server, so that it has a battle to settle when the win page reports
    // one. The unsettled exhibit leaves this out.
    NetworkManager::sendPack(EnterGuanKaRequest{.guanKaTempID = kFirstStage});
    // Lets the client run on once between the request and the page.
    driver.step();
    show(driver, Routes::fightResult({.v = Won}));
}

/// Wins, and plays on to the army's page or to the lucky cards.
void winAndGoOn(Driver& driver, int pages) {
    winStage(driver);
    for (int page = 0; page < pages; ++page) {
        // Allows three times the driver's usual patience, as the button may come only when the
        // page has finished its show. The wait is repeated for each page, since a new button has
        // to appear.
        driver.expect("continueBtn", 3 * Driver::kPatience);
        driver.tap("continueBtn");
    }
}

void endRobbery(Driver& driver, FightOutcome outcome) {
    driver.showEmptyScene();
    // The robbery carries its own three cards and does not touch the run state. A win sets
    // splitTempID to kFragment and a loss sets it to 0, while originSplitTempID is the same in
    // both cases.
    const Robbery robbery{.randomList = {{2, 2, 500}, {1, 8001, 2, false, true}, {1, 2101, 3}},
                          .splitTempID = outcome == Won ? kFragment : 0,
                          .originSplitTempID = kFragment};
    show(driver, Routes::fightResult({.v = outcome, .robbery = robbery}));
}

void endEncounter(Driver& driver, FightOutcome outcome) {
    driver.showEmptyScene();
    show(driver, Routes::encounterResult({outcome, kAwards, "北方孤狼", "不朽钢铁洪流"}));
}

void endFieldBattle(Driver& driver, FightOutcome outcome) {
    endBattleOf(driver, kFirstStage, ResultMode::FieldBattle);
    // Changes the stage on the server before the request that refers to it is sent. The player
    // must have the stage, because the result of findStage is followed unchecked.
    driver.editPlayer([](server::Player& player) { player.findStage(kFirstStage)->silverTan = 1; });
    NetworkManager::sendPack(EventRequest{
        .guanKaTempID = kFirstStage, .event = static_cast<Byte>(MapEvent::FieldBattle), .isSelected = true});
    // The route gets only the outcome, so the page has to learn the stage from the run state. Set
    // this before the page is made.
    runState.YEZHAN_GUANKATEMPID = kFirstStage;
    runState.GAME_END_ISDIE = 1;
    show(driver, Routes::fightResult({.v = outcome}));
}

void endArenaBattle(Driver& driver, FightOutcome outcome) {
    // Pushes a scene and does not replace the running one, so there is still a scene beneath to go
    // back to.
    driver.pushEmptyScene();
    show(driver, Routes::arenaResult({outcome, "北方孤狼", "钢铁洪流", "120,98,22,30"}));
}

const Exhibit firstWin{"FightEndWinLayer", "rookie", winStage, 3.5f};
const Exhibit player{"FightEndWinLayer-player", "veteran", winStage, 3.5f};
const Exhibit army{"FightEndWinLayer-army", "veteran", [](Driver& driver) { winAndGoOn(driver, 1); }};
// Takes the same steps as the army exhibit; the difference lies in the player and in the time.
const Exhibit levelUp{"FightEndWinLayer-levelUp", "rookie", [](Driver& driver) { winAndGoOn(driver, 1); }, 0.9f};
const Exhibit cards{"FightEndWinLayer-cards", "veteran", [](Driver& driver) { winAndGoOn(driver, 2); }};
const Exhibit rewards{"FightEndWinLayer-rewards", "veteran", [](Driver& driver) {
                          winAndGoOn(driver, 2);
                          // The index picks one of several nodes with the same tag, so it can be
                          // tapped only after the second continueBtn has led to the lucky cards.
                          driver.tap("LuckyDraw>#11954[1]");
                      }};
const Exhibit unsettled{"FightEndWinLayer-unsettled", "rookie", [](Driver& driver) {
                            // Sets up the client's side alone, without the request and the step of
                            // winStage. The server has no entered stage to settle, and 确定 is
                            // tapped on what comes of it.
                            endBattleOf(driver, kFirstStage);
                            show(driver, Routes::fightResult({.v = Won}));
                            driver.tap("确定");
                        }};
const Exhibit robbed{"FightEndWinLayer-robbery", "veteran", [](Driver& driver) {
                         endRobbery(driver, Won);
                         driver.tap("LuckyDraw>#11954[3]");
                     }};

const Exhibit defeat{"FightLostEndNode2", "rookie",
                     [](Driver& driver) {
                         // A loss needs no request to the server here, only the stage in the run
                         // state.
                         endBattleOf(driver, kHardStage);
                         show(driver, Routes::fightResult({.v = Lost}));
                     },
                     2};
const Exhibit repelled{"FightLostEndNode2-robbery", "rookie", [](Driver& driver) { endRobbery(driver, Lost); }};

const Exhibit encounterWon{"EncounterEndLayer", "rookie", [](Driver& driver) { endEncounter(driver, Won); }};
const Exhibit encounterLost{"EncounterEndLayer-lost", "rookie", [](Driver& driver) { endEncounter(driver, Lost); }};
const Exhibit fieldWon{"EncounterEndLayer-field", "rookie", [](Driver& driver) { endFieldBattle(driver, Won); }};
const Exhibit fieldLost{"EncounterEndLayer-routed", "rookie", [](Driver& driver) { endFieldBattle(driver, Lost); }};
const Exhibit arenaWon{"JingJiChangEndLayer", "rookie", [](Driver& driver) { endArenaBattle(driver, Won); }};
const Exhibit arenaLost{"JingJiChangEndLayer-lost", "rookie", [](Driver& driver) { endArenaBattle(driver, Lost); }};
const Exhibit ambush{"ZhaoyuStartLayer", "", [](Driver& driver) {
                         driver.scene().emplace<ZhaoyuStartLayer>(ZhaoyuStartLayer::Args{"钢铁洪流", 32});
                     }};

}  // namespace
}  // namespace drive
