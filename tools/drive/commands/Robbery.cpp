#include "server/Game/Robberies.h"
#include "tools/drive/Command.h"
#include "tools/drive/Driver.h"

namespace drive {
namespace {

const Command weary{"weary", "", [](Driver& driver, const Args&) {
                        driver.editPlayer([](salient::server::Player& player) { livePointsOf(player) = 0; });
                    }};

}  // namespace
}  // namespace drive
