/*
 * Carries out hits on units and reports what happened as a list of outcomes, in the order it
 * happened. `Damage` rolls and computes a unit's hit, while `DamagedByCommander` starts from a
 * fixed amount; both let `SkillHit` work through a skill's effects. Effects over time are stored
 * as buffs with their amount per round, which `BuffRoundStart` later deals or heals through
 * `tickOverTime`. Units are changed on the spot, so each step sees the HP and buffs left by the
 * one before.
 */
#include "common/Rules/Hits.h"

#include <algorithm>
#include <cmath>

namespace salient::Combat {
namespace {

using namespace EffectId;

constexpr int kHitRollRange = 10000;
constexpr int kCritRollRange = 100;
// With a `hurtrate` of 1, a damage effect's percentage is thus the damage itself: 150 deals 150.
constexpr double kCommanderBaseAmount = 100;

/// From this id on the value of a buff or debuff is a flat amount; below it, a percentage.
constexpr int kFirstFlatEffect = 200;

double percentOf(double amount, double percent) {
    return std::ceil(amount * percent / 100);
}

/// Rounds up, but not for the error of the fraction alone: 100 times 0.07 is 7.
double shareOf(double amount, double fraction) {
    constexpr double kSlack = 1e-9;
    return std::ceil(amount * fraction - kSlack);
}

/// Some effects are meant for one class only.
bool appliesTo(int effectId, const Combatant& target) {
    switch (effectId) {
        case kDamageInfantry:
        case kSilenceInfantry: return target.isSoldier();
        case kDamageTank:
        case kSilenceTank: return target.isTank();
        case kDamageArtillery:
        case kSilenceArtillery: return target.isCannon();
        default: return true;
    }
}

/// The value of a timed effect with the sign and scale that its buff stores.
double scaledValue(const SkillEffect& effect) {
    // A debuff of 20 is stored as -0.2 with an id below 200 and as -20 from there on. Types other
    // than buff and debuff keep their value.
    const double scale = effect.effect.id < kFirstFlatEffect ? 100 : 1;
    if (effect.effect.type == EffectType::Debuff) return -effect.value / scale;
    if (effect.effect.type == EffectType::Buff) return effect.value / scale;
    return effect.value;
}

/// One skill hit on one target. Each effect that deals damage or heals hands its amount on to the next.
class SkillHit {
public:
    // `attacker` is null for a commander's skill; the heals and the leech that need one are then
    // skipped.
    SkillHit(Combatant& target, Combatant* attacker, double amount, bool isCritical)
        : target_(target), attacker_(attacker), amount_(amount), isCritical_(isCritical) {}

    /// Effects other than damage and heals apply only with the first hit on a target.
    Outcomes apply(const Skill& skill, bool isFirstHit) && {
        // The order of the effects matters because of the running amount: from 1000, damage of 150
        // % deals 1500, and a leech of 20 % after it takes 300. Placed before the damage, the
        // leech would take 200.
        for (const SkillEffect& effect : skill.effects) {
            if (!appliesTo(effect.effect.id, target_)) continue;
            const EffectType type = effect.effect.type;
            if (type == EffectType::Damage) damage(effect);
            if (type == EffectType::Heal) heal(effect);
            if (isFirstHit && isTimed(type)) timed(effect);
            if (isFirstHit && type == EffectType::Special) special(effect);
        }
        return std::move(outcomes_);
    }

private:
    void damage(const SkillEffect& effect) {
        switch (effect.effect.id) {
            case kDamage:
            case kDamageInfantry:
            case kDamageTank:
            // Damage effects compound: two of 50 % on 1000 deal 500 and then 250.
            case kDamageArtillery: amount_ = percentOf(amount_, effect.value); break;
            case kFixedDamage:
                // This replaces the running amount, which already had the target's defences taken
                // off, so they are applied anew to the fixed value: 1000 with 0.25 from equipment
                // and 0.5 from defence deals 375.
                amount_ = std::ceil(effect.value * (1 - Formula::getEquipUnHurtPercent(target_)) *
                                    (1 - Formula::getDamageReduction(target_)));
                break;
            default: return;
        }
        // The outcome carries the full amount, even when the target had fewer HP left.
        outcomes_.push_back(
            outcome::Damaged{target_.setHP(target_.hp - amount_), amount_, isCritical_, effect.effect.id});
    }

    void heal(const SkillEffect& effect) {
        if (effect.effect.id == kHeal && attacker_) {
            // The heal starts from the attacker's base attack and overwrites the running amount,
            // so the critical multiplier does not reach it.
            amount_ = percentOf(Formula::getPhysicAttack(*attacker_), effect.value);
        } else if (effect.effect.id == kFixedHeal) {
            amount_ = std::ceil(effect.value);
        } else {
            return;
        }
        outcomes_.push_back(outcome::Healed{target_.setHP(target_.hp + amount_), amount_, effect.effect.id});
    }

    void timed(const SkillEffect& effect) {
        // Debuffs come out negative, hence the minus signs below, which make the stored amounts
        // positive. A debuff of 10 % on a running amount of 1000 stores 100 a round; later changes
        // to the attacker do not alter it.
        const double value = scaledValue(effect);
        switch (effect.effect.id) {
            case kDamageOverTime: return addBuff(effect, shareOf(amount_, -value));
            case kFixedDamageOverTime: return addBuff(effect, std::ceil(-value));
            // The factor of 100 undoes the scale of a percentage buff: 50 became 0.5 and is stored
            // as 50 again.
            case kFixedHealOverTime: return addBuff(effect, shareOf(100, value));
            case kHealOverTime:
                if (attacker_) addBuff(effect, shareOf(Formula::getPhysicAttack(*attacker_), value));
                return;
            default: return addBuff(effect, value);
        }
    }

    void special(const SkillEffect& effect) {
        switch (effect.effect.id) {
            case kLeech: return leech(percentOf(amount_, effect.value));
            case kHastenSkill: return moveGauge(effect, +1);
            case kDelaySkill: return moveGauge(effect, -1);
            case kPurgeDebuffs: return purge(effect, EffectType::Debuff);
            case kPurgeBuffs: return purge(effect, EffectType::Buff);
            // Stored as it stands, without the sign and scale of `scaledValue`.
            case kReduceHurt: return addBuff(effect, effect.value);
            default: return;
        }
    }

    void addBuff(const SkillEffect& effect, double value) {
        target_.buff.addBuff(effect.effect, effect.rounds, value);
        outcomes_.push_back(outcome::BuffApplied{effect.effect.id, effect.index, value});
    }

    void leech(double amount) {
        if (!attacker_ || amount <= 0) return;
        outcomes_.push_back(outcome::Leeched{attacker_->setHP(attacker_->hp + amount), amount});
    }

    void moveGauge(const SkillEffect& effect, int direction) {
        // Any fraction of a turn is dropped. The outcome holds the turns without a sign, so the
        // effect id has to tell the direction.
        const int turns = static_cast<int>(effect.value);
        target_.setSkillCD(target_.skillCD + direction * turns);
        outcomes_.push_back(outcome::SkillGaugeMoved{effect.effect.id, turns});
    }

    void purge(const SkillEffect& effect, EffectType type) {
        outcomes_.push_back(outcome::BuffsPurged{effect.effect.id, type, target_.buff.removeAllBuffByType(type)});
    }

    Combatant& target_;
    Combatant* attacker_;
    double amount_;
    bool isCritical_;
    Outcomes outcomes_;
};

bool rollHit(const Combatant& attacker, const Combatant& target, const Dice& dice) {
    // A hit chance of 1 against a dodge chance of 0.25 gives a threshold of 7500.
    const double threshold = (Formula::JudgeHit(attacker) - Formula::JudgeDodge(target)) * kHitRollRange;
    return dice(0, kHitRollRange) <= threshold || attacker.isSureShot;
}

bool rollCritical(const Combatant& attacker, const Dice& dice) {
    // A sure shot always lands but is never critical. The dice are drawn first in both rolls, so
    // it uses up as many draws as any other attack.
    return dice(0, kCritRollRange) <= Formula::JudgeCrit(attacker) * kCritRollRange && !attacker.isSureShot;
}

// Units without a side are nobody's opponents.
bool areOpponents(const Combatant& one, const Combatant& other) {
    return one.side && other.side && *one.side != *other.side;
}

}  // namespace

Outcomes Damage(Combatant& target, Combatant& attacker, const Skill* skill, const HitArgs& args, const Dice& dice) {
    target.setLastDamageSkill(skill);
    const bool isSkill = skill != nullptr;
    // A skill cannot miss, yet the roll comes first and is drawn all the same. Swapping the two
    // conditions would shift every later draw of the same dice.
    if (!rollHit(attacker, target, dice) && !isSkill) return {outcome::Missed{}};

    const Formula::HitKind kind{rollCritical(attacker, dice), isSkill && args.isHealSkill, isSkill};
    const double amount = std::floor(Formula::CalculateDamage(attacker, target, kind, dice) * args.hurtrate);

    Outcomes outcomes;
    if (isSkill) {
        // A skill of several hits applies its timed and special effects only while `beatState` is
        // 1; otherwise each hit would apply them again.
        const bool isFirstHit = args.dmgTimes == 1 || target.beatState == 1;
        outcomes = SkillHit(target, &attacker, amount, kind.isCritical).apply(*skill, isFirstHit);
    } else {
        outcomes.push_back(OnNormalDamage(target, amount, kind.isCritical));
    }
    // The restriction is reported for single hits only, and for a skill only when the two units
    // are on different sides.
    if (args.dmgTimes == 1 && (!isSkill || areOpponents(attacker, target))) {
        outcomes.push_back(outcome::Restrained{Formula::GetRestrictionState(attacker.occupation, target.occupation)});
    }
    // Looked up after the hit, so what the skill did to the target's buffs already counts. The
    // share is taken from the amount before the skill's own percentages: 0.25 of 1000 reflects
    // 250, whatever the effects made of it.
    if (const Buff* reflection = target.buff.getBuff(kReflection); reflection && !kind.isHeal) {
        const double reflected = shareOf(amount, reflection->effectValue);
        outcomes.push_back(outcome::Reflected{attacker.setHP(attacker.hp - reflected), reflected});
    }
    return outcomes;
}

Outcomes DamagedByCommander(Combatant& target, const Skill& skill, const HitArgs& args) {
    target.setLastDamageSkill(&skill);
    // Every commander hit counts as a first hit, so each call applies the timed and special
    // effects. No dice are involved.
    return SkillHit(target, nullptr, std::floor(kCommanderBaseAmount * args.hurtrate), false).apply(skill, true);
}

outcome::Damaged OnNormalDamage(Combatant& target, double amount, bool isCritical) {
    return {target.setHP(target.hp - amount), amount, isCritical};
}

Outcomes tickOverTime(Combatant& unit, int effectId, double amount) {
    switch (effectId) {
        case kDamageOverTime:
        case kFixedDamageOverTime:
            // Damage over time cannot kill: with 50 HP left, a tick of 80 leaves 1, while the
            // outcome still says 80.
            return {outcome::Bled{unit.setHP(std::max(unit.hp - amount, 1.0)), amount, effectId}};
        case kHealOverTime:
        case kFixedHealOverTime: return {outcome::Healed{unit.setHP(unit.hp + amount), amount, effectId}};
        default: return {};
    }
}

Outcomes BuffRoundStart(Combatant& unit) {
    // The buffs enter the new round before any of them ticks.
    unit.buff.roundStart();
    Outcomes outcomes;
    // Damage ticks before healing. `front` below relies on `tickOverTime` returning one outcome
    // for each of these ids; an id it does not handle would give an empty list.
    for (int id : {kDamageOverTime, kFixedDamageOverTime, kHealOverTime, kFixedHealOverTime}) {
        if (const Buff* buff = unit.buff.getBuff(id)) {
            outcomes.push_back(tickOverTime(unit, id, std::ceil(buff->effectValue)).front());
        }
    }
    return outcomes;
}

}  // namespace salient::Combat
