// Script commands for the growth of troops.

#include "server/Game/Army.h"
#include "server/Game/Player.h"
#include "tools/drive/Command.h"
#include "tools/drive/Driver.h"

namespace drive {
namespace {

const Command train{"train", "EXP", [](Driver& driver, const Args& args) {
                        driver.editPlayer([&](salient::server::Player& player) {
                            for (auto& card : player.soldiers) gainExp(player, card, args.integer(0));
                        });
                    }};

}  // namespace
}  // namespace drive
