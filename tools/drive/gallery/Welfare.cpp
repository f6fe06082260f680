// The activity window and its panels, the special events, and the daily rewards outside the window.

#include "client/Com/Routes/Welfare.h"
#include "common/Data/ActivityTab.h"
#include "server/Frame/Orders.h"
#include "server/Game/Deeds.h"
#include "server/Game/Player.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;
using Routes::TimedReward;
using server::Deed;

// The last tab that openTab taps without scrolling. A tab with a greater number gets the wheel
// first, so the enumerators have to be numbered in the order in which the list shows them.
constexpr ActivityTab kLastInView = ActivityTab::baTian;

/// Opens the window on a tab, for which the list may have to be scrolled.
auto openTab(ActivityTab tab) {
    // The steps are returned as a closure, so that an exhibit can keep them for later and other
    // set-ups can run them at once, as in openTab(tab)(driver).
    return [tab](Driver& driver) {
        Routes::openActivityWindow();
        driver.expect("tab_1");
        if (tab > kLastInView) driver.run("wheel tab_3 -10");
        // The control's name is built from the enumerator's number: one with the value 4 is tapped
        // as tab_4. Renumbering the enum therefore changes what is tapped here.
        driver.tap(fmt::format("tab_{}", static_cast<int>(tab)));
    };
}

const Exhibit announcement{"ActivityWindow", "veteran", [](Driver&) { Routes::openActivityWindow(); }};
const Exhibit firstRecharge{"ActivityWindow-first-recharge", "veteran", openTab(ActivityTab::shouChong)};
// The counterpart of monthCard: the same tab, without an order being paid first.
const Exhibit noMonthCard{"ActivityWindow-no-month-card", "veteran", openTab(ActivityTab::yueKa)};
const Exhibit monthCard{
    "ActivityWindow-month-card", "veteran", [](Driver& driver) {
        constexpr int kMonthCard = 7;
        // The order is announced to the server's player before the window opens, so that the tab
        // is drawn with the purchase already made.
        driver.editPlayer([](server::Player& player) { player.announce(server::OrderPaid{kMonthCard}); });
        openTab(ActivityTab::yueKa)(driver);
    }};
const Exhibit continuousRecharge{"ActivityWindow-continuous-recharge", "veteran", openTab(ActivityTab::lianXu)};
const Exhibit levelGifts{"ActivityWindow-level-gifts", "veteran", openTab(ActivityTab::dengJi)};
const Exhibit vipAward{"ActivityWindow-vip", "veteran", openTab(ActivityTab::vipAward)};
const Exhibit meals{"AddStrength", "veteran", openTab(ActivityTab::buChong)};
// The server's time is moved on before the tab opens, so that the tab is first drawn at 12:30.
// Both meal exhibits with taps start from here.
void openMeal(Driver& driver) {
    driver.run("server until 12:30");
    openTab(ActivityTab::buChong)(driver);
}

const Exhibit mealGame{"AddStrength-game", "veteran",
                       [](Driver& driver) {
                           openMeal(driver);
                           driver.wait(1);
                           // Three taps leave off early, where mealEaten goes on to nine and then
                           // expects img_bg.
                           driver.run("repeat 3 tap btn_confirm");
                       },
                       0.1f};
const Exhibit mealEaten{"AddStrength-eaten", "veteran", [](Driver& driver) {
                            openMeal(driver);
                            driver.run("repeat 9 tap btn_confirm");
                            driver.expect("img_bg", 15);
                        }};
const Exhibit specialEvents{"ExcitActivity", "veteran", [](Driver&) { Routes::openSpecialEvents(); }};

const Exhibit signInTab{"ActivityQianDao", "veteran", openTab(ActivityTab::qianDao)};
const Exhibit onlineTab{"ActivityWindow-online", "veteran", openTab(ActivityTab::zaiXian)};
const Exhibit eightDays{"ActivityWindow-eight-days", "veteran", openTab(ActivityTab::baTian)};
// Opens the tab as eightDays does, then gives it a second before tapping another day.
const Exhibit laterDay{"BaTianInfo", "veteran", [](Driver& driver) {
                           openTab(ActivityTab::baTian)(driver);
                           driver.wait(1);
                           driver.tap("Image_Day_5");
                       }};

const Exhibit signIn{"SignInLayer", "veteran", [](Driver&) { Routes::openSignIn(); }};
// The award that follows the tap on day_1 is dismissed as well, so that it does not stand in front
// of the layer.
const Exhibit signedIn{"SignInLayer-signed", "veteran", [](Driver& driver) {
                           Routes::openSignIn();
                           driver.tap("SignInLayer>day_1");
                           driver.tap("AwardShow>btn_ok");
                       }};

const Exhibit onlineRewards{"OnLineRewardLayer", "veteran", [](Driver& driver) {
                                // The clock is set before the layer opens, because the layer is to
                                // be seen at that time.
                                driver.run("server clock 1180");
                                Routes::openTimedRewards(TimedReward::Online);
                            }};
// The same layer as in onlineRewards, opened for the other kind of timed reward.
const Exhibit loginDays{"OnLineRewardLayer-days", "veteran",
                        [](Driver&) { Routes::openTimedRewards(TimedReward::EightDays); }};

/// Does some of the day's tasks, and waits until the toasts about them are gone.
void beLively(Driver& driver) {
    // The deeds are announced straight to the server's player, so that no card has to be drawn and
    // no battle fought. BuyStamina is announced with its default amount.
    driver.editPlayer([](server::Player& player) {
        player.announce(server::DeedDone{Deed::DrawCard, 10});
        player.announce(server::DeedDone{Deed::WinStage, 3});
        player.announce(server::DeedDone{Deed::BuyStamina});
        player.announce(server::DeedDone{Deed::LevelEquipment, 5});
    });
    driver.wait(2);
}

const Exhibit liveness{"ActivityNew", "veteran", [](Driver& driver) {
                           beLively(driver);
                           Routes::openLiveness();
                       }};
// The same deeds as for ActivityNew, but looked at in a tab of the activity window.
const Exhibit livenessTab{"Liveness", "veteran", [](Driver& driver) {
                              beLively(driver);
                              openTab(ActivityTab::huoYue)(driver);
                          }};

}  // namespace
}  // namespace drive
