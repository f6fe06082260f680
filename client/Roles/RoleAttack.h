#pragma once

#include <string>

#include "client/Roles/RoleArgs.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {

class Role;

/// Whether a skill's release effect stands on the half that it strikes, and delivers the hits.
bool strikesTheField(SkillType type);

/// Where a skill's release effect stands on the half of the battlefield that it strikes.
Vec2 releaseEffectPosition(const Skill& skill, const std::vector<HitTarget>& targets, Side side);

/// A unit's present attack. It turns the events of the rig, of projectiles and of release effects into the hits that
/// the unit reports to its host.
class RoleAttack {
public:
    explicit RoleAttack(Role& unit) : unit_(unit) {}

    void beginShot(AttackArgs args);
    /// Plays the opening effect, and then has the unit play its skill.
    void beginSkill(AttackArgs args);

    /// Takes a named event of the rig.
    void onEvent(const engine::SkeletonEvent& event);
    /// Whether the completion of this animation leaves the unit nothing more to fire.
    bool endsWith(const std::string& animation) const;

private:
    void begin(AttackArgs args, bool isSkill);
    void perform(std::string_view animation);
    void onDamageEvent();
    void onSkillEvent();
    void launchProjectiles();
    void release();
    void playReleaseEffect();
    void onReleaseEvent(const engine::SkeletonEvent& event, const AttackArgs& args);
    HitRecord nextHit(std::vector<HitTarget> targets);
    void report(const HitRecord& hit);

    Role& unit_;
    AttackArgs args_;
    std::string animation_;
    bool isSkill_ = false;
    bool awaitsRelease_ = false;
    int hitIndex_ = 1;
    Ref<engine::Skeleton> fireEffect_;
};

}  // namespace salient
