/*
 * Lets scripts hand goods and experience to the player or take goods away, and read task progress
 * and the sound settings. `give` and `pay` edit the server's player, whereas `task` reads the
 * client's own state.
 */
#include "client/Com/SoundEffects.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "server/Game/Awards.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Probe.h"

namespace drive {
namespace {

using namespace salient;

// `exp` is the one special word, with the amount as second argument; any other text goes to
// `grant` as a list of awards.
const Command give{"give", "AWARDS | exp N", [](Driver& driver, const Args& args) {
                       driver.editPlayer([&](server::Player& player) {
                           if (args.text(0) != "exp") return server::grant(player, args.text(0));
                           server::gainExp(player, args.integer(1));
                       });
                   }};

// Unlike `grant`, `take` is given the list already split.
const Command pay{"pay", "AWARDS", [](Driver& driver, const Args& args) {
                      driver.editPlayer([&](server::Player& player) {
                          server::take(player, Tool::splitActivityAward(args.text(0)));
                      });
                  }};

/// -1 for a task that the player does not have.
int progressOfTask(int tempID) {
    const TaskEntry* task = findRecord(PlayerInfo::state.newTaskSnaps, &TaskEntry::tempID, tempID);
    return task ? task->conditionOne : -1;
}

const Probe probes[] = {
    {"task", progressOfTask},
    {"music", [](int) { return se::isMusicOpen(); }},
    {"sound", [](int) { return se::IsSoundOpen(); }},
};

}  // namespace
}  // namespace drive
