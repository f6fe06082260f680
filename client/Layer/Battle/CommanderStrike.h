#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/Layer/Battle/FightHud.h"

namespace salient {

/// Shows what a commander's skill does, for simulated battles and records alike: the skill time, then the effects of
/// its parts or a convergence fire. What the hits do to their targets is the caller's business.
class CommanderStrike : public Node {
public:
    /// One part of a skill, on one side's army.
    struct Part {
        Skill skill;
        Side struck;
        std::vector<HitTarget> targets;
    };
    /// `hit` counts through the hits of all parts together.
    using OnHit = std::function<void(Side struck, const HitRecord& hit)>;

    CommanderStrike(Battlefield& field, FightHud& hud) : field_(field), hud_(hud) {}

    /// Dims the field but for the units that lend the skill their power and those that it aims at, and calls back when
    /// the field brightens again.
    void commanderOnSkillTime(Side caster, UnitList users, const UnitList& targets, std::function<void()> over);
    /// Plays the parts at once. `done` runs after the last hit, or when the effects are over without it.
    void playParts(Side caster, const std::vector<Part>& parts, OnHit onHit, std::function<void()> done = {});
    /// The caster's whole army takes aim in slow motion and fires at one enemy; the hits reach the units' own
    /// callbacks. Calls back afterwards, or almost at once when there is no such enemy.
    void ConvergeFire(Side caster, std::optional<HitTarget> target, std::function<void()> done);

private:
    struct Release;

    void playPart(Side caster, const Part& part, const std::shared_ptr<Release>& release);

    Battlefield& field_;
    FightHud& hud_;
};

}  // namespace salient
