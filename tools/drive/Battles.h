#pragma once

#include <cstdint>

#include "base/Random.h"
#include "client/Layer/Battle/FightLayer.h"
#include "common/Rules/BattleSimulation.h"
#include "tools/drive/Driver.h"

// Battles for scripts, tests and benchmarks. All of them need a player in the game.

namespace drive {

/// Replaces the running scene with a battle, and plays until that is on show.
salient::FightLayer& openBattle(Driver& driver, salient::FightArgs args);
/// Waits for the start button of a simulated battle, and taps it.
void startBattle(Driver& driver);
/// Plays a battle without its result screen, calling `eachFrame` meanwhile. Throws unless exactly one result comes.
salient::FightOutcome playToResult(Driver& driver, salient::FightLayer& battle,
                                   const std::function<void()>& eachFrame = {});

/// So many random troops on random slots, under a commander with four random skills.
salient::BattleSide randomSide(base::Random& random, int troops);
/// The playback of a battle in the arena.
salient::FightArgs playbackOf(const salient::VObj& record);
/// The same two armies for the client to simulate. The player's commander is given the left side's skills.
salient::FightArgs simulationOf(const salient::BattleSide& left, const salient::BattleSide& right);
/// Throws unless the units on the field have the hit points that the battle ended with.
void requireFinalHp(const salient::FightLayer& battle, const salient::BattleResult& result);

/// Plays the battle of a seed to its result. The seeds take turns at simulation and playback, and at the speeds 1 and
/// 3; a playback must end as its record does.
salient::FightOutcome playRandomBattle(Driver& driver, std::uint64_t seed, int maxTroops);

}  // namespace drive
