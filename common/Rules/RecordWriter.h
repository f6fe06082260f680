#pragma once

#include <string>
#include <utility>
#include <vector>

#include "common/Protocol/BattleRecord.h"
#include "common/Rules/Outcome.h"

namespace salient {

/// The slot of a recorded army.
std::optional<VSoldier>& soldierAt(VArmy& army, Slot slot);
const std::optional<VSoldier>& soldierAt(const VArmy& army, Slot slot);

/// Gathers what the hits of one order do to one unit, in the form that playback reads: one effect for each id, with
/// one amount for each hit.
class TargetLog {
public:
    /// `attackEffect` stands for the hits of normal attacks. What happens to the attacker by reflection, and the
    /// counter mark, have no form in an order and are passed over.
    void add(const Outcomes& outcomes, int attackEffect);

    const std::vector<VEffect>& effects() const { return effects_; }

private:
    void append(int effectId, const std::string& amount);

    std::vector<VEffect> effects_;
};

/// Writes the orders of a battle record.
class RecordWriter {
public:
    void newRound(int round);

    /// `skillId` is 0 for a normal attack.
    void attack(Place attacker, int skillId, std::vector<VTarget> targets);

    /// One part of a commander skill: `struck` is the side of its targets.
    void commanderSkill(Side caster, int commanderSkillId, int partId, Side struck, std::vector<VTarget> targets);
    void convergeFire(Side caster, int commanderSkillId, int partId, VTarget target);

    /// Both write nothing when there is nothing to tell.
    void buffTick(Place unit, const Outcomes& ticks);
    void buffRemoval(Place unit, const std::vector<int>& effectIds);

    /// Writes the last order and hands them all over.
    std::vector<VOrder> end(Side winner);

private:
    VOrder& add(VOrderType type);

    std::vector<VOrder> orders_;
};

}  // namespace salient
