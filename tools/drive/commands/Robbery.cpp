/*
 * Gives scripts the command `vigour N`, which sets the live points of the server's player to N,
 * whatever they were before.
 */
#include "server/Game/Robberies.h"
#include "tools/drive/Command.h"
#include "tools/drive/Driver.h"

namespace drive {
namespace {

const Command vigour{"vigour", "N", [](Driver& driver, const Args& args) {
                         driver.editPlayer([points = args.integer(0)](salient::server::Player& player) {
                             livePointsOf(player) = points;
                         });
                     }};

}  // namespace
}  // namespace drive
