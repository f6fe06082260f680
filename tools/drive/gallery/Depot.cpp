// The supply station.

#include "client/Com/Routes/Shop.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"
#include "tools/drive/Target.h"

namespace drive {
namespace {

using namespace salient;

void openDepot(Driver&) {
    Director::get().replaceScene(Routes::depotScene());
}

const Exhibit station{"DepotLayer", "veteran", openDepot};
const Exhibit draws{"DepotLayer-draws", "rookie", [](Driver& driver) {
                        openDepot(driver);
                        driver.tap("bg1>查看补给");
                    }};
const Exhibit one{"ShowDepotLayer", "rookie", [](Driver& driver) {
                      openDepot(driver);
                      driver.tap("bg1>查看补给");
                      driver.tap("bg1>oneBtn");
                      // A troop is presented only when it is new.
                      driver.expect("btn_confirm");
                      driver.wait(0.2);
                      if (!findTarget("ShowCard").empty()) driver.tap("ShowCard>确定");
                  }};
// The picture shows the cards before the troops among them are presented.
const Exhibit ten{"ShowDepotLayer-ten", "veteran",
                  [](Driver& driver) {
                      openDepot(driver);
                      driver.tap("bg3>查看补给");
                      driver.tap("bg3>抽取10次");
                  },
                  2.2f};

}  // namespace
}  // namespace drive
