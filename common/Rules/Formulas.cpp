/*
 * Turns a unit's rows, equipment, commander, buffs and surroundings into battle stats, and a pair
 * of units into the strength of one hit. `Stat` entries tell where each source keeps a stat, so
 * `mainStat` can serve the four main stats and `chance` can serve hitting, dodging and critical
 * hits. `CalculateDamage` gathers the terms of a hit from these and hands them to `damageOf`,
 * which combines them with one roll. Since each call reads the units afresh, a buff added between
 * two hits counts from the second on.
 */
#include "common/Rules/Formulas.h"

#include <algorithm>
#include <cmath>

namespace salient::Formula {
namespace {

constexpr double kDefenseFactor = 0.00014172335600907;  // A defence of 7056 halves the damage.
// A rating of 500 is worth a chance of 0.1 before any multiplier.
constexpr double kRatingOfCertainty = 5000;
constexpr double kMaxHit = 2;
constexpr double kMaxDodge = 0.5;
constexpr double kMaxCrit = 0.5;
constexpr double kBaseCritMultiplier = 1.5;
// A rating of 600 lifts the critical multiplier from 1.5 to 2.
constexpr double kCritMultiplierRating = 1200;
constexpr double kCounterBonus = 0.15;
// The special advantage weighs ten times as much on the normal part: 22 points add 10 % there, but
// 1 % to the part that ignores defence.
constexpr double kSpecialRatingOfNormalPart = 220;
constexpr double kSpecialRatingOfIgnoringPart = 2200;
// A terrain rating of 100 reaches the cap of 0.2. For the weather, 0 gives -0.1, 50 gives nothing
// and 100 gives the full +0.1.
constexpr double kSharePerConditionRating = 0.002;
constexpr double kMaxTerrainShare = 0.2;
constexpr double kWeatherSwing = 0.1;
constexpr double kThousandths = 1000;
// The roll scales a hit by 0.9 to 1.
constexpr int kLowestDamageRoll = 9000;
constexpr int kFullDamageRoll = 10000;

/// Where one stat is found in each of its sources.
struct Stat {
    double PropertyAddition::*column;
    // The fraction joins the multiplier, while the flat buff is added after it.
    FightProperty fractionBuff;
    FightProperty flatBuff;
    // Null for the three chances, so those must go through `chance`; `baseOf` and `mainStat`
    // dereference it unchecked.
    double MainStats::*main = nullptr;
};

using enum FightProperty;
constexpr Stat kHp{&PropertyAddition::hpMax, HpMax, AsHpMax, &MainStats::hpMax};
constexpr Stat kAttack{&PropertyAddition::physicAttack, PhysicAttack, AsPhysicAttack, &MainStats::physicAttack};
constexpr Stat kDefense{&PropertyAddition::physicDefense, PhysicDefense, AsPhysicDefense, &MainStats::physicDefense};
constexpr Stat kSpeed{&PropertyAddition::attackSpeed, AttackSpeed, AsAttackSpeed, &MainStats::attackSpeed};
constexpr Stat kHit{&PropertyAddition::hit, Hit, AsHit};
constexpr Stat kDodge{&PropertyAddition::dodge, Dodge, AsDodge};
constexpr Stat kCrit{&PropertyAddition::criticalGaiLv, CriticalGaiLv, AsCriticalGaiLv};

double baseOf(const Combatant& unit, const Stat& stat) {
    return unit.l.*stat.column + unit.starAdd.*stat.main + unit.addition.*stat.main;
}

// The shares add up instead of compounding: two of 0.1 give 1.2, not 1.21.
double multiplierOf(const Combatant& unit, const Stat& stat, double terrainShare = 0) {
    const double buffs = unit.buff.getValInBuff(stat.fractionBuff) + unit.groupSkillAddition.*stat.column;
    return 1 + (buffs + terrainShare) + unit.playerBonus.achievements.*stat.column;
}

// Flat bonuses are not multiplied: a base of 1000 with a multiplier of 1.2 and 50 flat gives 1250.
double mainStat(const Combatant& unit, const Stat& stat, double terrainShare = 0) {
    const double flat =
        unit.parser.*stat.column + unit.playerBonus.commander.*stat.main + unit.buff.getValInBuff(stat.flatBuff);
    return baseOf(unit, stat) * multiplierOf(unit, stat, terrainShare) + flat;
}

// Three units meet here: the row and the flat buff are ratings, while the equipment and the
// weather are already fractions. A rating of 500 with a multiplier of 1.2 and a flat buff of 250
// gives 0.12 + 0.05 = 0.17. The result has no limits yet; the callers cap it from above only.
double chance(const Combatant& unit, const Stat& stat, double weatherShare = 0) {
    const double flat =
        unit.buff.getValInBuff(stat.flatBuff) / kRatingOfCertainty + unit.parser.*stat.column + weatherShare;
    return unit.l.*stat.column / kRatingOfCertainty * multiplierOf(unit, stat) + flat;
}

double terrainRating(const Combatant& unit) {
    switch (unit.current_terrain) {
        case Terrain::Plain: return unit.l.plain;
        case Terrain::Mountain: return unit.l.mountain;
        case Terrain::Town: return unit.l.thetown;
        case Terrain::None: break;
    }
    return 0;
}

double weatherShare(const Combatant& unit, Weather weather, double rating) {
    // Outside its weather a unit gets neither bonus nor penalty; within it, a rating below 50 is a
    // penalty.
    if (unit.current_weather != weather) return 0;
    return std::min(rating * kSharePerConditionRating - kWeatherSwing, kWeatherSwing);
}

/// The attacker's special attack less the target's defence against it.
double specialAdvantage(const Combatant& attacker, const Combatant& target) {
    using enum Constant::CardProperty;
    switch (attacker.damageType) {
        case SHOCK_ATTACK: return attacker.l.shock - target.l.shockDefense;
        case EXPLOSION_ATTACK: return attacker.l.explosion - target.l.explosionDefense;
        case PUNCTURE_ATTACK: return attacker.l.puncture - target.l.punctureDefense;
        default: return 0;
    }
}

/// The part of a hit that defence reduces, and the part that ignores it.
struct HitParts {
    double normal = 0;
    double ignoringDefense = 0;
};

// The counter bonus reaches only the normal part, a critical hit both. An attack of 1000 with 100
// thousandths ignoring defence, a special advantage of 22 and a counter bonus of 0.15 splits into
// 900 * 1.25 = 1125 and 100 * 1.01 = 101.
HitParts partsOf(const Combatant& attacker, const Combatant& target, bool isCritical, const HitTerms& terms) {
    const double ignoringShare = attacker.parser.ignoringDefense / kThousandths;
    const double special = specialAdvantage(attacker, target);
    const bool counters = GetRestrictionState(attacker.occupation, target.occupation) == Restriction::Counters;
    const double critical = isCritical ? kBaseCritMultiplier + attacker.l.criticalBeiLv / kCritMultiplierRating : 1;

    const double normalFactor = 1 + special / kSpecialRatingOfNormalPart + (counters ? terms.counterBonus : 0);
    const double ignoringFactor = 1 + special / kSpecialRatingOfIgnoringPart;
    return {terms.attack * (1 - ignoringShare) * normalFactor * critical,
            terms.attack * ignoringShare * ignoringFactor * critical};
}

// A skill without a count of its own falls back to the unit's, as does a normal attack.
int hitsSharingDamage(const Combatant& attacker, const Combatant& target, bool isSkill) {
    const std::optional<int>& skillHits = target.isTacticsFight ? attacker.s.fireTimes : attacker.s.attackNumber;
    return isSkill && skillHits ? *skillHits : attacker.attackNumber;
}

}  // namespace

double getPhysicAttack(const Combatant& unit) {
    return baseOf(unit, kAttack);
}

double getMaxHP(const Combatant& unit) {
    return std::ceil(mainStat(unit, kHp));
}

double getDamage(const Combatant& unit) {
    return mainStat(unit, kAttack);
}

double getDefense(const Combatant& unit) {
    return mainStat(unit, kDefense, terrainShare(unit));
}

double getAttackSpeed(const Combatant& unit) {
    return mainStat(unit, kSpeed);
}

double getCommanderAffinity(const Combatant& unit) {
    constexpr double kOfGrade[] = {0.5, 0.6, 0.7, 0.8, 1};
    if (!unit.c) return 0;
    // A grade outside 1 to 5 counts as grade 1, which also keeps the index inside the table.
    const auto affinity = [&](int grade) { return kOfGrade[grade >= 1 && grade <= 5 ? grade - 1 : 0]; };
    switch (unit.occupation) {
        case Occupation::Infantry: return affinity(unit.c->buBing);
        case Occupation::Tank: return affinity(unit.c->tank);
        case Occupation::Artillery: return affinity(unit.c->huoPao);
        default: return 0;
    }
}

double getCommanderCharm(const Combatant& unit) {
    return unit.c ? unit.c->meiLi : 0;
}

double getCommanderCourage(const Combatant& unit) {
    return unit.c ? unit.c->yongQi : 0;
}

double getCommanderMoulue(const Combatant& unit) {
    return unit.c ? unit.c->mouLue : 0;
}

double getCommanderYizhi(const Combatant& unit) {
    return unit.c ? unit.c->yiZhi : 0;
}

int getGrowLv(const Combatant& unit) {
    // Each piece starts where the one before it ends: level 10 gives 55 by the first and by the
    // second. Changing one slope therefore means changing the offsets after it. Level 25 gives 15
    // * 25 - 95 = 280, and levels outside 1 to 100 give 0.
    constexpr struct {
        int lastLevel, perLevel, offset;
    } kPieces[] = {{10, 5, 5},      {30, 15, -95},   {50, 25, -395},  {70, 35, -895},
                   {80, 45, -1595}, {90, 55, -2395}, {100, 70, -3745}};
    if (unit.level < 1) return 0;
    for (const auto& [lastLevel, perLevel, offset] : kPieces) {
        if (unit.level <= lastLevel) return perLevel * unit.level + offset;
    }
    return 0;
}

double terrainShare(const Combatant& unit) {
    return std::min(terrainRating(unit) * kSharePerConditionRating, kMaxTerrainShare);
}

double rainShare(const Combatant& attacker) {
    return weatherShare(attacker, Weather::Rain, attacker.l.rainyDay);
}

double snowShare(const Combatant& target) {
    return weatherShare(target, Weather::Snow, target.l.snowyDay);
}

double getDamageReduction(const Combatant& unit) {
    // A defence of 7056 gives 0.5, and a `ReduceHurt` of 20, which is in per cent, makes that 0.7.
    // The cap keeps the normal part of a hit from turning negative.
    const double byDefense = 1 - 1 / (1 + getDefense(unit) * kDefenseFactor);
    return std::min(1.0, byDefense + unit.buff.getValInBuff(ReduceHurt) / 100);
}

double getEquipUnHurtPercent(const Combatant& unit) {
    return unit.parser.damageReduction / kThousandths;
}

double JudgeHit(const Combatant& attacker) {
    return std::min(chance(attacker, kHit, rainShare(attacker)), kMaxHit);
}

double JudgeDodge(const Combatant& target) {
    return std::min(chance(target, kDodge, snowShare(target)), kMaxDodge);
}

double JudgeCrit(const Combatant& attacker) {
    return std::min(chance(attacker, kCrit), kMaxCrit);
}

Restriction GetRestrictionState(Occupation attacker, Occupation target) {
    // The relation is asked from both ends, so swapping the two units turns `Counters` into
    // `Countered`.
    if (Tool::checkOcc(attacker) == target) return Restriction::Counters;
    if (Tool::checkOcc(target) == attacker) return Restriction::Countered;
    return Restriction::None;
}

double damageOf(const Combatant& attacker, const Combatant& target, HitKind kind, const HitTerms& terms,
                const Dice& dice) {
    const HitParts parts = partsOf(attacker, target, kind.isCritical, terms);
    // A heal leaves before the dice are drawn, and neither defence, equipment nor the number of
    // hits reduces it.
    if (kind.isHeal) return parts.normal + parts.ignoringDefense;

    // Defence reduces the normal part alone, the equipment then both. Parts of 900 and 100 with a
    // reduction of 0.5 leave 550; without equipment a roll of 9500 makes 522.5, rounded up to 523,
    // and two hits deal 262 each.
    const double reduced = parts.normal * (1 - terms.reduction) + parts.ignoringDefense;
    const double absorbed = reduced * (1 - getEquipUnHurtPercent(target));
    const double rolled = std::ceil(absorbed * dice(kLowestDamageRoll, kFullDamageRoll) / kFullDamageRoll);
    // A count below 1 is taken as one hit, which also avoids dividing by zero.
    return std::ceil(rolled / std::max(1, terms.hits));
}

double CalculateDamage(const Combatant& attacker, const Combatant& target, HitKind kind, const Dice& dice) {
    return damageOf(attacker, target, kind,
                    {.attack = getDamage(attacker),
                     .counterBonus = kCounterBonus,
                     .reduction = getDamageReduction(target),
                     .hits = hitsSharingDamage(attacker, target, kind.isSkill)},
                    dice);
}

}  // namespace salient::Formula
