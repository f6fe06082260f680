#pragma once

#include "common/Rules/Combatant.h"
#include "common/Rules/Dice.h"

/// The combat arithmetic. Nothing is cached and nothing is changed.
namespace salient::Formula {

/// Attack from the rows, the star and the endless challenge alone; heals scale with it.
double getPhysicAttack(const Combatant& unit);

/// The four main stats with every bonus. Only the maximum HP is rounded (up).
double getMaxHP(const Combatant& unit);
double getDamage(const Combatant& unit);
double getDefense(const Combatant& unit);
double getAttackSpeed(const Combatant& unit);

/// What its own commander brings to a unit; 0 without one. The affinity is that to its arm, at most 1. No formula here
/// reads them, nor the growth level.
double getCommanderAffinity(const Combatant& unit);
double getCommanderCharm(const Combatant& unit);
double getCommanderCourage(const Combatant& unit);
double getCommanderMoulue(const Combatant& unit);
double getCommanderYizhi(const Combatant& unit);
int getGrowLv(const Combatant& unit);

/// What the terrain adds to the defence, and the weather to hitting and dodging.
double terrainShare(const Combatant& unit);
double rainShare(const Combatant& attacker);
double snowShare(const Combatant& target);

/// The share of a hit's normal part that defence and shields absorb, at most 1.
double getDamageReduction(const Combatant& unit);

/// The share of every hit that the equipment absorbs.
double getEquipUnHurtPercent(const Combatant& unit);

/// A normal hit lands with the chance `JudgeHit(attacker) - JudgeDodge(target)`. At most 2 and 0.5.
double JudgeHit(const Combatant& attacker);
double JudgeDodge(const Combatant& target);

/// The chance of a critical hit, at most 0.5.
double JudgeCrit(const Combatant& attacker);

/// Infantry beats artillery, artillery beats tanks, tanks beat infantry.
enum class Restriction { Countered = -1, None = 0, Counters = 1 };
Restriction GetRestrictionState(Occupation attacker, Occupation target);

struct HitKind {
    bool isCritical = false;
    bool isHeal = false;
    bool isSkill = false;
};

/// What goes into a hit beside the columns of the two units.
struct HitTerms {
    double attack = 0;
    double counterBonus = 0;  ///< For the arm that beats the other.
    double reduction = 0;     ///< The share that the target's defence absorbs.
    int hits = 1;             ///< Those that share the damage.
};
double damageOf(const Combatant& attacker, const Combatant& target, HitKind kind, const HitTerms& terms,
                const Dice& dice);

/// The damage of one of an attack's hits, a whole number; or the unrounded strength of a heal, which draws no dice.
double CalculateDamage(const Combatant& attacker, const Combatant& target, HitKind kind, const Dice& dice);

}  // namespace salient::Formula
