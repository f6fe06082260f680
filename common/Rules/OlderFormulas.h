#pragma once

#include "common/Rules/Formulas.h"

/// An older set of the combat arithmetic, which nothing uses: buffs count as fractions alone, and a unit's own
/// commander in place of all that the player brings.
namespace salient::Role_Formula2 {

double getMaxHP(const Combatant& unit);
double getDamage(const Combatant& unit);
double getDefense(const Combatant& unit);
double getAttackSpeed(const Combatant& unit);
double getDamageReduction(const Combatant& unit);

double JudgeHit(const Combatant& attacker);
double JudgeDodge(const Combatant& target);
double JudgeCrit(const Combatant& attacker);

double CalculateDamage(const Combatant& attacker, const Combatant& target, Formula::HitKind kind, const Dice& dice);

}  // namespace salient::Role_Formula2
