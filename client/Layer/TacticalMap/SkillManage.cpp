/*
 * Turns a unit's turn into one act, a skill or a shot, and applies its hits. The choice rests on
 * stun, silence and the rounds counted in skillRound. Each act goes through aim(), which hands the
 * unit its target positions together with two callbacks: one lands every hit on its target, the
 * other continues the turn. Callers pass that continuation along, so each path has to call it or
 * the round would stall.
 */
#include "client/Layer/TacticalMap/SkillManage.h"

#include "base/Random.h"
#include "client/Effect/EffectSkeleton.h"
#include "client/Layer/TacticalMap/Board/DanKeng.h"
#include "client/Layer/TacticalMap/MinMapUIPanel.h"

namespace salient {
namespace {

constexpr float kPauseSeconds = 0.5f;
constexpr int kMedicSkill = 1016;
constexpr Vec2 kHitEffectLift{0, 20};
constexpr std::array kVictimFaces{Emote::Angry, Emote::Scare};

/// Empty for none.
std::string_view hitEffectOf(const Role& attacker, const Skill* skill) {
    if (skill) return skill->hitEffect;
    if (attacker.isTank()) return "bomb_01";
    return attacker.isCannon() ? "bomb_02" : "";
}

}  // namespace

// Stun loses the whole turn, while silence only turns a ready skill into a shot. With a cooldown
// of 3, skillRound values of 0 to 2 give a shot and 3 or more the skill.
SkillManage::Choice SkillManage::skillOrShoot(const ExpandNpc& unit) {
    if (unit.combat().isStunned()) return Choice::Skip;
    const bool isReady = unit.skillRound >= unit.s().coolDownRoundTotal;
    return isReady && !unit.combat().isSilenced() ? Choice::Skill : Choice::Shot;
}

void SkillManage::runShoot(ExpandNpc& unit, std::vector<TargetRef> targets, Done done) {
    // Wrapped before the choice is made, so a stunned unit takes the same pause as one that acts.
    const Done finished = afterPause(std::move(done));
    switch (skillOrShoot(unit)) {
        case Choice::Skip: return finished();
        case Choice::Shot: return unit.Shoot(aim(unit, std::move(targets), finished));
        case Choice::Skill: return toSkill(unit, std::move(targets), finished);
    }
}

void SkillManage::runBuff(ExpandNpc& unit, Done done) {
    // `done` comes without the pause here, since nothing was cast that the player would have to
    // see.
    if (unit.isDown() || skillOrShoot(unit) != Choice::Skill || unit.s().skillType != SkillType::Buff) return done();
    unit.hitAtk = true;
    toSkill(unit, {}, afterPause(std::move(done)));
}

SkillManage::Done SkillManage::afterPause(Done done) {
    return [this, done = std::move(done)] { map_.delay(kPauseSeconds, done); };
}

void SkillManage::toSkill(ExpandNpc& unit, std::vector<TargetRef> targets, Done done) {
    // Spent before any branch, so the skill bar drawn next already shows the new count.
    unit.skillRound = 0;
    map_.lineUp().updateSkillBar();

    const bool isBuff = unit.s().skillType == SkillType::Buff;
    if (unit.s().actsOnSelf) {
        // There is nothing to cast in this case, but the turn still has to go on.
        if (!isBuff) return done();
        if (!unit.most() && unit.p().integer("skillIDs") == kMedicSkill) return healWeakest(unit, std::move(done));
        // The caller's targets are replaced: the skill is aimed at its own caster.
        targets = {unit};
    } else if (isBuff && !unit.most() && !targets.empty()) {
        auto* victim = dynamic_cast<Role*>(&targets.front()->node());
        if (victim) victim->PlayEmoticon(base::Random::cosmetics().pick(kVictimFaces));
    }
    unit.UseSkill(aim(unit, std::move(targets), std::move(done)));
}

void SkillManage::healWeakest(ExpandNpc& medic, Done done) {
    ExpandNpc& patient = map_.lineUp().findHpMin();
    // The slot is copied now, so the callback needs no reference to the patient when the skill is
    // over.
    medic.UseSkill(aim(medic, {patient}, [this, slot = patient.changeIndext, done = std::move(done)] {
        map_.display().playCardEff(slot);
        map_.lineUp().updateHpProg();
        // Often no round is under way whose end would do it.
        map_.noteStanding();
        done();
    }));
}

AttackArgs SkillManage::aim(ExpandNpc& unit, std::vector<TargetRef> targets, Done finished) {
    AttackArgs args{.callback = std::move(finished), .effectlayer = &map_.board()};
    for (const TargetRef& target : targets) {
        // The size before the push is the index, so three targets are numbered 0, 1 and 2. The hit
        // callback finds its target again by that number.
        args.target.push_back({.mapIndex = static_cast<int>(args.target.size())});
        args.targetPos.push_back(target->node().position());
    }
    // Each act replaces the callback of the one before. The list is moved into it, so the loop
    // above must have read the positions already.
    unit.DmgCallback = [this, targets = std::move(targets)](Role& attacker, const HitRecord& hit) {
        for (const HitTarget& aimedAt : hit.targets) {
            const auto index = static_cast<std::size_t>(aimedAt.mapIndex);
            // By the time a hit lands its reference may be empty, and such a target is passed
            // over.
            if (index < targets.size() && targets[index]) land(attacker, hit, *targets[index]);
        }
    };
    return args;
}

void SkillManage::land(Role& attacker, const HitRecord& hit, MapTarget& target) {
    target.takeHit(attacker, hit.skill, {.dmgTimes = hit.hitIndex, .isHealSkill = hit.skill && hit.skill->actsOnSelf});

    const std::string_view effectName = hitEffectOf(attacker, hit.skill);
    // Without an effect name the hit leaves no DanKeng either; the damage has been dealt above.
    if (effectName.empty()) return;
    const Vec2 position = target.node().position();
    auto* effect = map_.board().add(std::make_unique<EffectSkeleton>(effectName), MapDepth::foremost(position.y));
    effect->setPosition(position + kHitEffectLift);
    effect->playOnce();
    map_.board().emplace<DanKeng>(position);
}

}  // namespace salient
