/*
 * Brings the client to the daily hub, the endless climb and its result window, and offers each
 * state as a named exhibit. Hub pages and floor choices are reached by replacing the scene and
 * tapping, with a climb script run first where floors must already be won. The result windows skip
 * that path: their run is written out as a literal and shown on an empty scene. All names have
 * internal linkage, so other files cannot call these helpers.
 */
#include "client/Com/Routes/Daily.h"

#include "client/Com/Routes/Endless.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;
using Routes::DailyPage;

// Callers may tap straight after this, because the hub is expected by name before it returns.
// Those that omit the page, such as openFloor and the ranking exhibit, depend on the default being
// Endless.
void openHub(Driver& driver, DailyPage page = DailyPage::Endless) {
    Director::get().replaceScene(Routes::dailyScene(page));
    driver.expect("DailyCopyLayer");
}

/// The choice before the floor after `floorsWon`.
void openFloor(Driver& driver, int floorsWon) {
    // The climb comes before the hub so that the scene is created with the floors already won. For
    // floorsWon 4 the script reads "climb 1 4 3".
    driver.run(fmt::format("climb 1 {} 3", floorsWon));
    openHub(driver);
    driver.tap("进入");
    driver.expect("WuXianPopLayer");
}

// Fields that a caller leaves out of the run keep the defaults of WuxianInfo.
void showResult(Driver& driver, const WuxianInfo& run) {
    driver.showEmptyScene();
    driver.scene().add(Routes::endlessResult(run));
}

// openHub cannot be passed by itself: a default argument is not part of a function's type, so a
// lambda has to make the one-argument call.
const Exhibit hub{"DailyCopyLayer", "veteran", [](Driver& driver) { openHub(driver); }};
const Exhibit battlefield{"DailyCopyLayer-battlefield", "veteran",
                          [](Driver& driver) { openHub(driver, DailyPage::Battlefield); }};
const Exhibit experience{"DailyCopyLayer-experience", "veteran",
                         [](Driver& driver) { openHub(driver, DailyPage::ExperienceCopy); }};
const Exhibit advance{"DailyCopyLayer-advance", "veteran",
                      [](Driver& driver) { openHub(driver, DailyPage::AdvanceCopy); }};
// The page must be named, as the tap that follows looks for its target there and not on the
// default page.
const Exhibit window{"DailyCopyLayer-window", "rookie", [](Driver& driver) {
                         openHub(driver, DailyPage::AdvanceCopy);
                         driver.tap("挑战[2]");
                     }};
const Exhibit convoy{"DailyCopyLayer-convoy", "veteran", [](Driver& driver) { openHub(driver, DailyPage::Convoy); }};
const Exhibit boss{"DailyCopyLayer-boss", "veteran", [](Driver& driver) { openHub(driver, DailyPage::WorldBoss); }};

// The argument counts floors won, so 0 shows the choice before floor 1 and the 4 below the choice
// before floor 5.
const Exhibit firstFloor{"WuXianPopLayer", "veteran", [](Driver& driver) { openFloor(driver, 0); }};
const Exhibit laterFloor{"WuXianPopLayer-later", "veteran", [](Driver& driver) { openFloor(driver, 4); }};
// Takes the same path with two floors won; what openFloor checks for is WuXianPopLayer, not the
// name given here.
const Exhibit bonuses{"WuXianShuxingLayer", "veteran", [](Driver& driver) { openFloor(driver, 2); }};
const Exhibit ranking{"WuXianRankLayer", "veteran", [](Driver& driver) {
                          openHub(driver);
                          driver.tap("闯关排行");
                      }};

const Exhibit announced{"WuXianStartLayer", "",
                        [](Driver&) { Routes::playEndlessStart(Owner::none(), {.level = 12, .type = 2}, [] {}); },
                        1.2f};
const Exhibit won{
    "WuXianEndLayer", "veteran",
    [](Driver& driver) { showResult(driver, {.star = 10, .level = 11, .type = 3, .isWin = true, .fightStar = 2}); },
    3.2f};
const Exhibit gaining{
    "WuXianEndLayer-gain", "veteran",
    [](Driver& driver) { showResult(driver, {.star = 10, .level = 12, .type = 3, .isWin = true, .fightStar = 2}); },
    1.8f};
// Goes on past the result window, so a climb is run first; its 5 and the level of the literal run
// agree and should be changed together.
const Exhibit reward{"WuXianEndLayer-reward", "veteran", [](Driver& driver) {
                         driver.run("climb 1 5 3");
                         showResult(driver, {.star = 12, .level = 5, .isWin = true, .fightStar = 3});
                         driver.tap("下一关");
                         driver.expect("继续");
                     }};
const Exhibit finished{
    "WuXianEndLayer-finished", "veteran",
    [](Driver& driver) {
        showResult(driver, {.star = 291, .level = 100, .type = 3, .isWin = true, .fightStar = 3, .paiming = 1});
    },
    1.8f};
const Exhibit lost{"WuXianEndLayer-lost", "veteran",
                   [](Driver& driver) { showResult(driver, {.star = 37, .level = 14, .paiming = 41}); }};
// Differs from the case above in its paiming of -1, where that one has 41, and in leaving out the
// stars.
const Exhibit unranked{"WuXianEndLayer-unranked", "veteran",
                       [](Driver& driver) { showResult(driver, {.level = 1, .paiming = -1}); }};

}  // namespace
}  // namespace drive
