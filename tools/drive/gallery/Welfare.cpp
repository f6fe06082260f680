// The activity window and its panels, and the special events.

#include "client/Com/Routes/Welfare.h"
#include "common/Data/ActivityTab.h"
#include "server/Frame/Orders.h"
#include "server/Game/Player.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

constexpr ActivityTab kLastInView = ActivityTab::baTian;

/// Opens the window on a tab, for which the list may have to be scrolled.
auto openTab(ActivityTab tab) {
    return [tab](Driver& driver) {
        Routes::openActivityWindow();
        driver.expect("tab_1");
        if (tab > kLastInView) driver.run("wheel tab_3 -10");
        driver.tap(fmt::format("tab_{}", static_cast<int>(tab)));
    };
}

const Exhibit announcement{"ActivityWindow", "veteran", [](Driver&) { Routes::openActivityWindow(); }};
const Exhibit firstRecharge{"ActivityWindow-first-recharge", "veteran", openTab(ActivityTab::shouChong)};
const Exhibit noMonthCard{"ActivityWindow-no-month-card", "veteran", openTab(ActivityTab::yueKa)};
const Exhibit monthCard{
    "ActivityWindow-month-card", "veteran", [](Driver& driver) {
        constexpr int kMonthCard = 7;
        driver.editPlayer([](server::Player& player) { player.announce(server::OrderPaid{kMonthCard}); });
        openTab(ActivityTab::yueKa)(driver);
    }};
const Exhibit continuousRecharge{"ActivityWindow-continuous-recharge", "veteran", openTab(ActivityTab::lianXu)};
const Exhibit levelGifts{"ActivityWindow-level-gifts", "veteran", openTab(ActivityTab::dengJi)};
const Exhibit vipAward{"ActivityWindow-vip", "veteran", openTab(ActivityTab::vipAward)};
const Exhibit meals{"AddStrength", "veteran", openTab(ActivityTab::buChong)};
void openMeal(Driver& driver) {
    driver.run("server until 12:30");
    openTab(ActivityTab::buChong)(driver);
}

const Exhibit mealGame{"AddStrength-game", "veteran",
                       [](Driver& driver) {
                           openMeal(driver);
                           driver.run("repeat 3 tap btn_confirm");
                       },
                       0.1f};
const Exhibit mealEaten{"AddStrength-eaten", "veteran", [](Driver& driver) {
                            openMeal(driver);
                            driver.run("repeat 9 tap btn_confirm");
                            driver.expect("img_bg", 15);
                        }};
const Exhibit specialEvents{"ExcitActivity", "veteran", [](Driver&) { Routes::openSpecialEvents(); }};

}  // namespace
}  // namespace drive
