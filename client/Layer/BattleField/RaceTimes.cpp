/*
 * Derives race times from the table row of PlayerInfo::BattleFieldID, which must name an existing
 * field beforehand.
 */
#include "client/Layer/BattleField/RaceTimes.h"

#include <fmt/format.h>

#include "client/Global/BattleField.h"
#include "common/Data/DataManager.h"

namespace salient {

int roadTimeMs() {
    return DataManager::requireItem("BattleGroundTemp", "bGTempID", PlayerInfo::BattleFieldID).integer("roadTimeMs");
}

int totalTimeMs(const BgSnap& side) {
    // With three bosses this is three roads, added at each boss: nine in all.
    const int road = roadTimeMs() * static_cast<int>(side.bossTimeMss.size());
    int total = 0;
    for (int time : side.bossTimeMss) total += time + road;
    return total;
}

std::string raceTimeText(int milliseconds) {
    const int seconds = milliseconds / 1000;
    return fmt::format("{}:{}", seconds / 60 % 60, seconds % 60);
}

}  // namespace salient
