/*
 * Replays recorded hits on units, with amounts read from text. `Record_Damage` marks the target,
 * picks the text of this hit and then branches: plain damage goes to `OnNormalDamage`, the rest by
 * the type in the effect's template. HP and the skill gauge really change, while buffs and purges
 * are only reported as outcomes.
 */
#include "common/Rules/RecordDamage.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "common/Data/Tool.h"
#include "common/Rules/Hits.h"

namespace salient::Combat {
namespace {

using namespace EffectId;

constexpr std::array kPlainDamageEffects{kConvergeFireEffect, kNormalAttackEffect, kDamage,     kDamageInfantry,
                                         kDamageTank,         kDamageArtillery,    kFixedDamage};
/// The same in the records of other servers. No skill here has these effects.
constexpr std::array kForeignDamageEffects{1, 3, 11, 12, 13};

// The list must not be empty. Texts compare by character, not by number: for a third hit, "95" and
// "1000" give "1000".
const std::string& valueOf(const RecordedHit& hit) {
    const auto index = static_cast<std::size_t>(hit.hitIndex - 1);
    return index < hit.values.size() ? hit.values[index] : *std::ranges::min_element(hit.values);
}

Outcomes specialEffect(Combatant& target, Combatant* attacker, int effectId, double amount) {
    // Cut to whole turns within the gauge: with a total of 4, an amount of 6 gives 4 and 2.7 gives
    // 2. Leech and `kReduceHurt` use the uncut amount.
    const int turns = static_cast<int>(std::clamp<double>(amount, 0, target.s.coolDownRoundTotal));
    switch (effectId) {
        case kLeech:
            if (!attacker) return {};
            return {outcome::Leeched{attacker->setHP(attacker->hp + amount), amount}};
        case kHastenSkill:
        case kDelaySkill:
            // The outcome carries the turns without a sign, so its effect id must tell the
            // direction.
            target.setSkillCD(target.skillCD + (effectId == kHastenSkill ? turns : -turns));
            return {outcome::SkillGaugeMoved{effectId, turns}};
        case kPurgeDebuffs: return {outcome::BuffsPurged{effectId, EffectType::Debuff, {}}};
        case kPurgeBuffs: return {outcome::BuffsPurged{effectId, EffectType::Buff, {}}};
        case kReduceHurt: return {outcome::BuffApplied{effectId, 0, amount}};
        default: return {};
    }
}

Outcomes OnRecordSkillDamage(Combatant& target, Combatant* attacker, const RecordedHit& hit, double amount) {
    const EffectType type = EffectTemplate::load(hit.effectId).type;
    if (type == EffectType::Heal) {
        const double healed = std::ceil(amount);
        return {outcome::Healed{target.setHP(target.hp + healed), healed, hit.effectId}};
    }
    // Heals have returned above, so they work on every hit. The other effects work on the first
    // hit only, unless `beatState` is 1.
    if (hit.hitIndex != 1 && target.beatState != 1) return {};
    if (isTimed(type)) return {outcome::BuffApplied{hit.effectId, 0, amount}};
    if (type == EffectType::Special) return specialEffect(target, attacker, hit.effectId, amount);
    return {};
}

}  // namespace

bool isPlainDamage(int effectId) {
    return std::ranges::count(kPlainDamageEffects, effectId) + std::ranges::count(kForeignDamageEffects, effectId) > 0;
}

Outcomes Record_Damage(Combatant& target, Combatant* attacker, const Skill* skill, const RecordedHit& hit) {
    // Both marks are set before the early returns, so that a miss or an empty list still passes on
    // the recorded death.
    target.setLastDamageSkill(skill);
    target.isRecordDead = hit.isdead;
    if (hit.values.empty()) return {};

    const std::string& value = valueOf(hit);
    // Must be asked before the text is read as a number.
    if (value == kRecordedMiss) return {outcome::Missed{}};
    const double amount = Tool::ston(value);
    // Asked before any template is loaded, so these ids need no row.
    if (isPlainDamage(hit.effectId)) return {OnNormalDamage(target, amount)};
    return OnRecordSkillDamage(target, attacker, hit, amount);
}

Outcomes RecordBuffRoundStart(Combatant& unit, int effectId, double amount) {
    return tickOverTime(unit, effectId, amount);
}

}  // namespace salient::Combat
