// The commander page and its popups.

#include "client/Com/Routes/Commander.h"
#include "client/Global/PlayerState.h"
#include "client/Widget/Popup/UpLvSuccess.h"
#include "server/Game/Army.h"
#include "server/Game/Awards.h"
#include "server/Game/Items.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

// Waits for the page itself, so that the taps that follow in an exhibit find its buttons.
void openPage(Driver& driver) {
    Director::get().replaceScene(Routes::commanderScene());
    driver.expect("CommanderMainPage");
}

/// On the first commander, who wears a pistol of level 4 and a watch.
void openDressed(Driver& driver) {
    // The pieces are put on the server's player before the page opens, so it shows them from the
    // start. Slot 0 takes the pistol and slot 3 the watch, and the player must have at least one
    // commander.
    driver.editPlayer([](server::Player& player) {
        GoodsSnap pistol = server::makeItem(30004);
        pistol.level = 4;
        pistol.equipExp = 300;
        server::wear(player, player.leaders.front(), 0, pistol);
        server::wear(player, player.leaders.front(), 3, server::makeItem(30305));
    });
    openPage(driver);
}

// Dresses the commander first, whichever player the exhibit names, so that the slot tapped has a
// piece in it; even the rookie of the empty list gets the pistol.
void openPiece(Driver& driver) {
    openDressed(driver);
    driver.tap("equp_1");
    driver.expect("CommanderEquipLvUp");
}

const Exhibit page{"CommanderMainPage", "veteran", openDressed};
// The medals are granted before the page opens, and no unlocking follows: the page is shown with
// the commander only chosen.
const Exhibit waiting{"CommanderMainPage-waiting", "rookie", [](Driver& driver) {
                          driver.editPlayer([](server::Player& player) {
                              server::grant(player, server::goods(Constant::kCommanderMedalID, 4));
                          });
                          openPage(driver);
                          driver.tap("CommanderCard>卡特赖特");
                      }};
// Stops at the choice of the commander whom the newcomer exhibit goes on to unlock.
const Exhibit ready{"CommanderMainPage-ready", "veteran", [](Driver& driver) {
                        openPage(driver);
                        driver.tap("CommanderCard>格罗莫夫");
                    }};

const Exhibit promotion{"CommanderUpLv", "veteran", [](Driver& driver) {
                            openPage(driver);
                            driver.tap("btn_uplv");
                        }};
// The rank is raised on the server before the page is opened; the same button as in the plain
// promotion then leads to the view for the top rank.
const Exhibit topRank{"CommanderUpLv-top", "veteran", [](Driver& driver) {
                          driver.editPlayer([](server::Player& player) { player.leaders.front().jieDuan = 10; });
                          openPage(driver);
                          driver.tap("btn_uplv");
                      }};
// Opens the popup by itself with fixed values; the next exhibit reaches it by really unlocking a
// commander.
const Exhibit success{"UpLvSuccess", "veteran",
                      [](Driver&) { UpLvSuccess::open({.leaderTempID = 120, .jieDuan = 9}); }};
const Exhibit newcomer{"UpLvSuccess-unlocked", "veteran", [](Driver& driver) {
                           openPage(driver);
                           driver.tap("CommanderCard>格罗莫夫");
                           // Unlocking asks for confirmation, and the popup comes only after the
                           // answer, hence the wait at the end.
                           driver.tap("unlock");
                           driver.tap("ConfWindow>btn_yes");
                           driver.expect("UpLvSuccess");
                       }};

const Exhibit skills{"CommanderSkillMain", "veteran", [](Driver& driver) {
                         openPage(driver);
                         driver.tap("btn_skill");
                     }};
const Exhibit skillTroops{"CommanderSkillMain-troops", "veteran", [](Driver& driver) {
                              openPage(driver);
                              driver.tap("CommanderCard>别洛娃");
                              driver.tap("btn_skill");
                              driver.tap("闪电攻势");
                          }};
const Exhibit skillPoint{"CommanderSkillMain-point", "veteran", [](Driver& driver) {
                             openPage(driver);
                             driver.tap("btn_skill");
                             driver.tap("btn_add[2]");
                         }};
const Exhibit skillReset{"CommanderSkillMain-reset", "veteran", [](Driver& driver) {
                             openPage(driver);
                             driver.tap("btn_skill");
                             driver.tap("btn_reset");
                         }};

const Exhibit piece{"CommanderEquipLayer", "veteran", [](Driver& driver) {
                        openPiece(driver);
                        driver.tap("autoAddBtn");
                    }};
const Exhibit pieceShown{"CommanderEquipLayer-shown", "veteran",
                         [](Driver&) { Routes::showCommanderEquipment(30305, 1, 0); }};
// After autoAddBtn the same slot is tapped twice, where the next exhibit, which leaves out
// autoAddBtn, needs a single tap to reach the list.
const Exhibit fodder{"CommanderEquipAdd", "veteran", [](Driver& driver) {
                         openPiece(driver);
                         driver.tap("autoAddBtn");
                         driver.tap("cardBtn4");
                         driver.tap("cardBtn4");
                     }};
const Exhibit noFodder{"CommanderEquipAdd-empty", "rookie", [](Driver& driver) {
                           openPiece(driver);
                           driver.tap("cardBtn1");
                       }};
const Exhibit wornFodder{"CommanderEquipTips", "veteran", [](Driver& driver) {
                             openPiece(driver);
                             // The local server keeps what commanders wear out of the bag.
                             for (BagGoodsSnap& place : playerState().bagGridList) {
                                 // Marks each occupied place in the client's copy of the bag as
                                 // worn by the current commander; the server's data stays as it
                                 // was. It has to happen before the slot is tapped, so that the
                                 // list opens with the marks in place.
                                 if (place.snap) place.snap->leaderID = PlayerInfo::state.currentLeader->leaderID;
                             }
                             driver.tap("cardBtn1");
                             driver.tap("CommanderEquipAdd>select");
                         }};

}  // namespace
}  // namespace drive
