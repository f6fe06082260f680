#pragma once

#include <optional>
#include <string>
#include <vector>

#include "common/Protocol/BattleRecord.h"
#include "common/Rules/Combatant.h"
#include "common/Rules/CommanderSkill.h"
#include "common/Rules/Dice.h"

namespace salient {

/// Playback takes the announcement of this round as the time-out, so a recorded battle is fought for one round less.
inline constexpr int kRecordRoundLimit = 20;

/// One side of a battle that is fought without a screen.
struct BattleSide {
    std::string name;
    int level = 1;
    int fightValue = 0;
    int commander = 0;               ///< The template of its commander.
    std::vector<KnownSkill> skills;  ///< Released in turn, each as soon as the command points pay for it.
    PlayerBonus bonus;
    SlotMap<std::optional<UnitSpec>> army;
};

/// The side of a `GuanKaBOSS` row, with its choices rolled and no commander. Runaways stay and fight.
BattleSide stageSide(int bossId, const Dice& dice);

struct BattleResult {
    VObj record;
    Side winner = Side::Right;  ///< The right side also wins by lasting out.
    int rounds = 0;             ///< Those in which somebody fought.
    double duration = 0;        ///< The same, but of the last one only the share that was fought.
    SlotMap<double> leftHp;     ///< At the end; 0 for the fallen and for empty slots.
    SlotMap<double> rightHp;
    SlotMap<double> rightRegained;  ///< The HP that its units' own skills have given back to them.
};

/// Fights a whole battle by the rules of the battle scene and writes it down for playback, which ends with the same HP.
/// Playback has no order for reflection, so here it is a tick of damage over time after the attack, and never kills.
BattleResult simulateBattle(const BattleSide& left, const BattleSide& right, const Dice& dice);

}  // namespace salient
