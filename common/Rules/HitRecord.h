#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "common/Rules/Skill.h"

namespace salient {

/// What a battle record says that one effect did to a target.
struct RecordedEffect {
    int id = 0;
    std::string value;  ///< One amount for each hit, joined by ","; an amount may be "miss".
};

/// One target of an attack. A unit hands its targets back to the host as it got them.
struct HitTarget {
    Slot pos = Slot::s1;
    double damageRate = 1;

    /// On the tactical map, which has no slots: the host's own number for the target.
    int mapIndex = 0;

    /// In playback: what the order does to it, and whether it dies of it.
    std::vector<RecordedEffect> effects{};
    bool isdead = false;
};

/// The targets of a pattern, ready for an attack.
std::vector<HitTarget> hitTargetsOf(const std::vector<TargetEntry>& entries);

/// The targets that a release effect's "damage" event names: all of them for an empty text, else, for each digit of a
/// list such as "1,4", the first target that this marker covers.
std::vector<HitTarget> targetsOfEvent(const std::vector<HitTarget>& targets, std::string_view text, SkillType type);

/// A normal attack's targets by column, front to back, without the empty columns. Each batch is one shot.
std::vector<std::vector<HitTarget>> batchesByColumn(const std::vector<HitTarget>& targets);

/// One hit of an attack, as a unit or a commander skill reports it to the host.
struct HitRecord {
    const Skill* skill = nullptr;  ///< Null for a normal attack. Valid during the report only.
    std::vector<HitTarget> targets;
    int hitIndex = 1;  ///< From 1; always 1 for a projectile.
    int hitCount = 1;
    int curTargetsBatch = 1;
    int allTargetsBatch = 1;
    bool isConverge = false;
    bool isReleaseEffect = false;  ///< A release effect dealt it, so the targets need no hit effect of their own.
    bool isProjectile = false;     ///< A flying skill's projectile dealt it.
    int projectilesInFlight = 0;   ///< Those of the same skill that have yet to arrive.

    /// Whether it acts on the attacker's own army in a battle.
    bool isHeal() const { return skill != nullptr && isHealSkill(skill->battleEffectRange); }

    /// Whether it is the last hit of its shot or skill.
    bool isLastHit() const { return isProjectile ? projectilesInFlight == 0 : hitIndex == hitCount; }

    /// Whether the attacker's turn is over with it.
    bool endsTurn() const { return isLastHit() && !isConverge && curTargetsBatch == allTargetsBatch; }
};

}  // namespace salient
