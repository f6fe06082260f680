/*
 * Shows the older endless challenge at different points of a climb. The layer is laid over the
 * running scene, which stays in place; for the later states the driver first climbs some floors,
 * so that the layer opens on what the climb has left behind.
 */
#include "client/Layer/Legacy/Endless/WuXianLayer.h"
#include "client/Layer/Legacy/Endless/WuXianTipsLayer.h"
#include "client/Widget/Overlay.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

void openChallenge(Driver& driver) {
    runningScene().emplace<WuXianLayer>();
    driver.expect("第*关");
}

void openAfter(Driver& driver, int floorsWon) {
    // With floorsWon at 5 the command reads "climb 1 5 3". It must run before the layer is made,
    // which would otherwise show the state from before the climb.
    driver.run(fmt::format("climb 1 {} 3", floorsWon));
    openChallenge(driver);
}

const Exhibit olderEndless{"WuXianLayer", "veteran", openChallenge};
const Exhibit olderRanking{"WuXianLayer-ranking", "veteran",
                           [](Driver& driver) {
                               openAfter(driver, 3);
                               driver.tap("排行榜");
                           },
                           3};
const Exhibit olderOffer{"WuXianLayer-bonus", "veteran", [](Driver& driver) { openAfter(driver, 2); }, 3};
const Exhibit olderReward{"WuXianLayer-reward", "veteran", [](Driver& driver) { openAfter(driver, 5); }, 3};
const Exhibit rules{"WuXianTipsLayer", "", [](Driver&) { runningScene().emplace<WuXianTipsLayer>(); }};

}  // namespace
}  // namespace drive
