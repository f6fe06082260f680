#pragma once

#include <optional>
#include <string>

#include "common/Rules/Dice.h"
#include "common/Rules/Slot.h"

namespace salient {

class Row;

/// Whether a stage of this `mapType` is one battle against the army `winDemand`, and no tactical map.
constexpr bool isBattleWithoutMap(int mapType) {
    return mapType == 4 || mapType == 6;
}

/// A monster of a stage's army.
struct StageEnemy {
    int id = 0;  ///< In `MonsterTemp`.
    bool isBoss = false;
    bool isTaopao = false;  ///< A runaway: it carries the row's `Thearticlefalls` and `EscapeBlameGold`.
    int taopaoRound = 0;    ///< Rounds before it flees.
    double configScale = 100;
    std::string configColor;  ///< "red,green,blue".
};

/// The army of a `GuanKaBOSS` row. A position holds a monster "7", an even choice "7|8", or "7|9,2,30": monster 7, or
/// with a chance of 30 in 101 the runaway 9, which flees after 2 rounds.
SlotMap<std::optional<StageEnemy>> rollStageArmy(const Row& bossRow, const Dice& dice = rulesDice());

/// Whether every hit in a `GuanKaBOSS` row's stage lands and none is critical: `whetherMissCrit` is 0, and not empty.
bool hasOnlySureHits(const Row& bossRow);

}  // namespace salient
