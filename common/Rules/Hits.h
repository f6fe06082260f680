#pragma once

#include "common/Rules/Dice.h"
#include "common/Rules/Outcome.h"

namespace salient {

/// What a host says about one hit on one target.
struct HitArgs {
    double hurtrate = 1;       ///< The target's share of the damage.
    int dmgTimes = 1;          ///< The hit's index in its attack, from 1.
    bool isHealSkill = false;  ///< The skill is cast on the own side.
};

/// How hits and turns change units.
namespace Combat {

/// One hit from a unit: a normal one, which may miss, when `skill` is null. A unit may be its own target.
Outcomes Damage(Combatant& target, Combatant& attacker, const Skill* skill, const HitArgs& args,
                const Dice& dice = rulesDice());

/// One hit of a commander skill. The effects that read or heal an attacker do nothing.
Outcomes DamagedByCommander(Combatant& target, const Skill& skill, const HitArgs& args);

/// Takes a known amount of HP away.
outcome::Damaged OnNormalDamage(Combatant& target, double amount, bool isCritical = false);

/// One tick of damage or heal over time; nothing for any other effect. Such damage leaves at least 1 HP.
Outcomes tickOverTime(Combatant& unit, int effectId, double amount);

/// The start of the unit's turn: its buffs begin to count, and damage and heals over time tick.
/// The end of the turn is `unit.buff.roundEnd()`.
Outcomes BuffRoundStart(Combatant& unit);

}  // namespace Combat
}  // namespace salient
