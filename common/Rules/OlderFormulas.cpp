/*
 * Works out a unit's stats, chances and damage from its own values, its buffs and its commander.
 * Four stats share one formula and three chances another, and the callers choose the columns by
 * member pointer. Defense feeds the damage reduction, which `CalculateDamage` hands with the
 * attack to the shared `Formula::damageOf`. The units are only read.
 */
#include "common/Rules/OlderFormulas.h"

#include <algorithm>
#include <cmath>

namespace salient::Role_Formula2 {
namespace {

using enum FightProperty;

constexpr double kCharmFactor = 3.297;
constexpr double kCourageFactor = 2.468;
constexpr double kStrategyFactor = 2.221;
constexpr double kWillFactor = 0.593;
constexpr double kDefensePerGrowth = 14.856;
// A column value of 2200 makes 0.3, and 1100 makes 0.15.
constexpr double kRatingPart = 0.3 / 2200;
constexpr double kOlderCounterBonus = 0.5;

// Buff and terrain are added together and scale the base only; the parser's part and the talent
// come on top unscaled. A base of 1000 with buff 0.2 and terrain 0.1 gives 1300; a parser part of
// 50 and a talent of 20 at affinity 1.5 make it 1380.
double olderStat(const Combatant& unit, double PropertyAddition::*column, double MainStats::*main, FightProperty buff,
                 double talent, double terrain = 0) {
    const double base = unit.l.*column + unit.addition.*main;
    return base * (1 + unit.buff.getValInBuff(buff) + terrain) + unit.parser.*column +
           talent * Formula::getCommanderAffinity(unit);
}

// Here the buff scales the whole sum, parser and weather included: a column of 2200, a parser part
// of 0.05 and a buff of 0.2 give 0.35 * 1.2 = 0.42.
double olderChance(const Combatant& unit, double PropertyAddition::*column, FightProperty buff, double weather = 0) {
    return (unit.l.*column * kRatingPart + unit.parser.*column + weather) * (1 + unit.buff.getValInBuff(buff));
}

}  // namespace

double getMaxHP(const Combatant& unit) {
    return std::ceil(olderStat(unit, &PropertyAddition::hpMax, &MainStats::hpMax, HpMax,
                               Formula::getCommanderCharm(unit) * kCharmFactor));
}

double getDamage(const Combatant& unit) {
    return olderStat(unit, &PropertyAddition::physicAttack, &MainStats::physicAttack, PhysicAttack,
                     Formula::getCommanderCourage(unit) * kCourageFactor);
}

// The only stat that passes a terrain share.
double getDefense(const Combatant& unit) {
    return olderStat(unit, &PropertyAddition::physicDefense, &MainStats::physicDefense, PhysicDefense,
                     Formula::getCommanderMoulue(unit) * kStrategyFactor, Formula::terrainShare(unit));
}

double getAttackSpeed(const Combatant& unit) {
    return olderStat(unit, &PropertyAddition::attackSpeed, &MainStats::attackSpeed, AttackSpeed,
                     Formula::getCommanderYizhi(unit) * kWillFactor);
}

// With growth level 10 and defense 148.56, half the damage is held off; a `ReduceHurt` of 20
// counts as percent and makes it 0.7. The check on `whole` avoids dividing by zero.
double getDamageReduction(const Combatant& unit) {
    const double defense = getDefense(unit);
    const double whole = Formula::getGrowLv(unit) * kDefensePerGrowth + defense;
    const double byDefense = whole > 0 ? defense / whole : 0;
    return std::min(1.0, byDefense + unit.buff.getValInBuff(ReduceHurt) / 100);
}

double JudgeHit(const Combatant& attacker) {
    return olderChance(attacker, &PropertyAddition::hit, Hit, Formula::rainShare(attacker));
}

double JudgeDodge(const Combatant& target) {
    return olderChance(target, &PropertyAddition::dodge, Dodge, Formula::snowShare(target));
}

double JudgeCrit(const Combatant& attacker) {
    return olderChance(attacker, &PropertyAddition::criticalGaiLv, CriticalGaiLv);
}

double CalculateDamage(const Combatant& attacker, const Combatant& target, Formula::HitKind kind, const Dice& dice) {
    // A skill takes `fireTimes` if that is set; otherwise it falls back on the number of a normal
    // attack.
    const int hits = kind.isSkill ? attacker.s.fireTimes.value_or(attacker.attackNumber) : attacker.attackNumber;
    return Formula::damageOf(attacker, target, kind,
                             {.attack = getDamage(attacker),
                              .counterBonus = kOlderCounterBonus,
                              .reduction = getDamageReduction(target),
                              .hits = hits},
                             dice);
}

}  // namespace salient::Role_Formula2
