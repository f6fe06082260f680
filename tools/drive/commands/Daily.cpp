// Script commands for the daily modes.

#include "client/Network/NetworkManager.h"
#include "common/Protocol/ActivityCopy.h"
#include "tools/drive/Command.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Probe.h"

namespace drive {
namespace {

using namespace salient;

// Fights no battle: for each floor it sends a request to start and then a finish that reports a
// win with STARS. LAST_FLOOR is included, so `climb 3 5 2` sends six packs, for floors 3, 4 and 5.
// With FIRST_FLOOR above LAST_FLOOR nothing is sent.
const Command climb{"climb", "FIRST_FLOOR LAST_FLOOR STARS", [](Driver& driver, const Args& args) {
                        for (int floor = args.integer(0); floor <= args.integer(1); ++floor) {
                            NetworkManager::sendPack(UnlimitedBattleRequest{.tempID = floor, .type = 1});
                            NetworkManager::sendPack(FinishUnlimitedRequest{
                                .tempID = floor, .type = 1, .isWin = true, .pingJia = args.integer(2)});
                        }
                        // One step for the whole climb, after all the packs are queued up.
                        driver.step();
                    }};

const Command abandon{"abandon", "", [](Driver& driver, const Args&) {
                          NetworkManager::sendPack(LeftUnlimitedRequest{});
                          driver.step();
                      }};

const Probe scenes{"scenes", [](int) { return Director::get().sceneCount(); }};

}  // namespace
}  // namespace drive
