#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "common/Rules/AttackMode.h"

namespace salient {

/// The ids in `SkillEffectTemp` that have a meaning of their own. Any other lasting effect acts through its stat alone.
namespace EffectId {
inline constexpr int kDamage = 14;          ///< A percentage of the hit.
inline constexpr int kDamageOverTime = 15;  ///< A percentage of the hit, at the start of each turn.
inline constexpr int kStun = 86;            ///< The unit loses its turn.
inline constexpr int kPinned = 87;          ///< The unit cannot move on the tactical map.
inline constexpr int kSilence = 90;         ///< The unit uses no skill.
inline constexpr int kParalysis = 91;       ///< Stunned and pinned at once.
inline constexpr int kHeal = 95;            ///< A percentage of the caster's attack.
inline constexpr int kHealOverTime = 96;    ///< The same, at the start of each turn.
inline constexpr int kLeech = 99;           ///< The attacker heals by a percentage of the hit.
inline constexpr int kHastenSkill = 103;    ///< The skill gauge rises.
inline constexpr int kDelaySkill = 108;     ///< The skill gauge drops.
inline constexpr int kPurgeDebuffs = 113;
inline constexpr int kPurgeBuffs = 118;
inline constexpr int kReduceHurt = 125;  ///< A shield that absorbs a percentage of each hit.
inline constexpr int kDamageInfantry = 135;
inline constexpr int kDamageTank = 136;
inline constexpr int kDamageArtillery = 137;
inline constexpr int kSilenceInfantry = 138;
inline constexpr int kSilenceTank = 139;
inline constexpr int kSilenceArtillery = 140;
inline constexpr int kFixedDamage = 141;
inline constexpr int kFixedHeal = 142;
inline constexpr int kReflection = 151;  ///< A share of each hit goes back to the attacker.
inline constexpr int kFixedHealOverTime = 152;
inline constexpr int kFixedDamageOverTime = 213;
}  // namespace EffectId

/// The column `effectType`.
enum class EffectType { Damage = 1, Control = 2, Debuff = 3, Heal = 4, Special = 5, Buff = 6, Status = 7 };

/// Whether effects of a type stay on the unit for some rounds.
constexpr bool isTimed(EffectType type) {
    return type == EffectType::Control || type == EffectType::Debuff || type == EffectType::Buff ||
           type == EffectType::Status;
}

/// The stats that buffs act on and formulas read, by their code in the column `fightPropertyType`. Those that begin
/// with `As` are flat amounts, `ReduceHurt` is a percentage, the others are fractions. No formula reads another code.
enum class FightProperty {
    None = 0,
    HpMax = 1,
    PhysicAttack = 2,
    PhysicDefense = 3,
    AttackSpeed = 4,
    CriticalGaiLv = 12,
    Hit = 14,
    Dodge = 15,
    ReduceHurt = 125,
    AsHpMax = 1001,
    AsPhysicAttack = 1002,
    AsPhysicDefense = 1003,
    AsAttackSpeed = 1004,
    AsCriticalGaiLv = 1012,
    AsHit = 1014,
    AsDodge = 1015,
};

/// A skeleton and one of its animations, which a template writes as "path,action".
struct SkeletonCue {
    std::string name;  ///< Without "res/" and without an ending; empty when the template names none.
    std::string action;

    static SkeletonCue parse(std::string_view text);
    explicit operator bool() const { return !name.empty(); }
};

/// A row of `SkillEffectTemp`.
struct EffectTemplate {
    int id = 0;
    EffectType type = EffectType::Damage;
    FightProperty property = FightProperty::None;
    std::string effectIcon;  ///< Empty for an effect that the buff bar does not show.
    SkeletonCue effectContinuousEffect;
    std::string effectTxtAnimation;

    /// Throws when the table has no such row.
    static EffectTemplate load(int id);
};

/// One of a skill's four effects.
struct SkillEffect {
    EffectTemplate effect;
    double value = 0;
    int rounds = 0;
    int index = 1;  ///< Its place in the skill's row, 1 to 4.
};

/// The column `skillType`. The last three place a release effect on the side it strikes.
enum class SkillType { Attack = 1, Buff = 2, FullScreen = 3, Column = 4, Row = 5 };

/// A row of `SkillTemp` with its effects.
struct Skill {
    int tempID = 0;
    std::string name;
    SkillType skillType = SkillType::Attack;
    AttackMode battleEffectRange = AttackMode::Front;
    bool actsOnSelf = false;          ///< On the tactical map: its `effectRange` is "0,0".
    int coolDownRoundTotal = 0;       ///< Turns that fill the gauge; 0 for an empty cell.
    std::optional<int> fireTimes;     ///< Hits that its animation reports.
    std::optional<int> attackNumber;  ///< Hits that share its damage in a battle.
    std::vector<SkillEffect> effects;

    std::string animateFileName;
    std::string flyer;
    std::optional<int> flightPath;
    SkeletonCue fireEffect;
    SkeletonCue releaseEffect;
    SkeletonCue hitAdditionalEffect;
    SkeletonCue hitWeEffect;
    std::string hitEffect;
    bool shake = false;
    bool effectReverse = false;
    std::vector<std::string> deathEffect;  ///< For infantry, tanks and artillery, in this order.

    /// Nothing when the table has no such row.
    static std::optional<Skill> find(int id);

    /// Hits that its animation reports, at least one.
    int hitCount() const;

    /// Whether one of its effects is a buff or a debuff.
    bool hasBuffOrDebuff() const;
};

/// Whether a row of `SkillTemp` is a skill that its owner uses in battle. False for an unknown one.
bool isActiveSkill(int id);

/// Whether a release effect's marker covers a slot: the slot itself for a full-screen skill, the column of s1, s2 or s3
/// for a column skill, the row of s3, s6 or s9 for a row skill.
bool isFsSkillStringFit(Slot marker, Slot slot, SkillType type);

}  // namespace salient
