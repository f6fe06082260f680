/*
 * Shows the battlefield mode from the choice of a field to the settlement of a race. The field
 * page needs only its own scene, while the race bar and the settlement rest on a race that race()
 * fetches first and leaves in PlayerInfo. The two bar exhibits differ in that one opens the real
 * map and the other puts a bare bar on an empty scene.
 */
#include "client/Global/BattleField.h"

#include "client/Com/Routes/Daily.h"
#include "client/Com/Routes/TacticalMap.h"
#include "client/Network/NetworkManager.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;
using Routes::RaceResult;

constexpr int kField = 5;
constexpr int kFieldsStage = 9005;

void openFields(Driver& driver) {
    Director::get().replaceScene(Routes::battlefieldScene());
    driver.expect("匹配战场对手");
}

/// Has the server decide a race, as the choice of the field does.
void race(Driver& driver) {
    NetworkManager::sendPack(GetVsRequest{.bgTempID = kField});
    NetworkManager::sendPack(Owner::none(), EnterBgRequest{.bgTempID = kField, .employID = Id{}, .position = 0},
                             Wait::None, [](const EnterBgRequest::Reply& reply) {
                                 PlayerInfo::BattleFieldData = reply;
                                 PlayerInfo::BattleFieldID = kField;
                             });
    // The reply comes through the callback and not from sendPack, so the opener has to hold here
    // until the data is in; settle() reaches into it straight afterwards.
    driver.waitUntil([] { return PlayerInfo::BattleFieldData.has_value(); }, "the race");
}

void settle(Driver& driver, RaceResult result) {
    race(driver);
    // Done after race(), because it changes the data that the reply filled in. A defeat is staged
    // by leaving the race without any ids; the other results keep what the server sent.
    if (result == RaceResult::Defeated) PlayerInfo::BattleFieldData->ids.clear();
    driver.showEmptyScene();
    driver.scene().add(Routes::raceSettlement(result));
}

const Exhibit fields{"BattleFieldLayer", "veteran", openFields};
const Exhibit matched{"BattleFieldLayer-matched", "veteran", [](Driver& driver) {
                          openFields(driver);
                          driver.tap("匹配战场对手");
                          driver.expect("进入战场");
                      }};
const Exhibit beginner{"BattleFieldLayer-beginner", "rookie", openFields};

const Exhibit bar{"ZhanChangUI", "veteran", [](Driver& driver) {
                      race(driver);
                      Director::get().replaceScene(Routes::tacticalMapScene(kFieldsStage));
                      driver.expect("ZhanChangUI");
                      driver.wait(6);
                  }};
const Exhibit beaten{"ZhanChangUI-beaten", "veteran", [](Driver& driver) {
                         race(driver);
                         driver.showEmptyScene();
                         auto* bar = driver.scene().add(Routes::raceBar(3));
                         // Half the width across and seven tenths of the height up.
                         bar->setPosition(Director::get().visibleRect().at({0.5f, 0.7f}));
                         bar->showBossBeaten(1);
                         bar->showProgress(0.4f);
                     }};

const Exhibit won{"ZhanChangJieSuan", "veteran", [](Driver& driver) { settle(driver, RaceResult::Won); }, 3};
const Exhibit outrun{"ZhanChangJieSuan-outrun", "veteran", [](Driver& driver) { settle(driver, RaceResult::Outrun); },
                     3};
const Exhibit lost{"ZhanChangJieSuan-lost", "veteran", [](Driver& driver) { settle(driver, RaceResult::Defeated); }, 3};

}  // namespace
}  // namespace drive
