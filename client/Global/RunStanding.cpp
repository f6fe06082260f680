/*
 * Copies the run's counters from the shared `runState` into the input of the star check, so they
 * must be up to date when it is called. Pickups placed and collected are the lengths of their
 * lists.
 */
#include "client/Global/RunStanding.h"

#include "client/Global/RunState.h"

namespace salient {

StarCheckInput runStanding() {
    return {.curHp = runState.GAME_END_HP,
            .maxHp = runState.GAME_PLAY_MAXHP,
            .passRound = runState.GAME_PLAY_ROUND,
            .isUnitDie = runState.GAME_END_ISDIE,
            .isDeathAppear = runState.GAME_INSERT_OILBOSS,
            .pickupsSpawned = static_cast<int>(runState.ThearticlefallsItem.size()),
            .pickupsCollected = static_cast<int>(runState.GetThearticleList.size()),
            .pickupsPassed = runState.pickupsPassed,
            .surplusEnemyNum = runState.GAME_NPC_SIZE,
            .enemiesPassed = runState.enemiesPassed};
}

}  // namespace salient
