// How a unit hands hits and turns to the rules, and shows what comes back.
#include "client/Effect/EffectSkeleton.h"
#include "client/Roles/BuffBar.h"
#include "client/Roles/FloatingText.h"
#include "client/Roles/Role.h"
#include "client/Widget/SkeletonPlayer.h"

namespace salient {
namespace {

constexpr double kWeakenedBelow = 0.5;
constexpr int kBuffZ = 4;
/// Keeps the floating names of one skill's effects apart.
constexpr float kSecondsPerEffectName = 0.1f;
/// Effect ids stay below this, and the marks' tags lie above the buffs'.
constexpr int kBuffTags = RoleMarks::kLampstandTag - Role::kBuffTagBase;

// These names are played as an EffectSkeleton, without an action. showSkillHit treats other names
// as cues with an action of their own.
constexpr std::string_view kPlainHitEffects[] = {"bomb_01", "bomb_02", "gun_bomb"};

void playOnce(Node& unit, const SkeletonCue& cue) {
    if (cue) unit.emplace<SkeletonPlayer>(skeletonFile(cue.name))->playAndRemove(cue.action);
}

}  // namespace

/// Shows one outcome after another.
class Role::OutcomeViewer {
public:
    // The attacker may be null, for instance for a commander's skill. Leeched and Reflected use it
    // unchecked, so a list that holds either needs an attacker. The delay holds back the numbers
    // of damage and healing, not the HP bar.
    OutcomeViewer(Role& unit, Role* attacker, float delay) : unit_(unit), attacker_(attacker), delay_(delay) {}

    void operator()(const outcome::Missed& /*miss*/) const { unit_.ShowMiss(attacker_); }

    void operator()(const outcome::Damaged& hit) const {
        unit_.showHpChange(hit.hp);
        // The outcome is captured by value, as the list it came from may be gone when the delay
        // ends.
        unit_.later(delay_, [&unit = unit_, hit] { unit.ShowHurtNum(hit.amount, hit.isCritical); });
    }

    void operator()(const outcome::Bled& tick) const {
        unit_.showHpChange(tick.hp);
        unit_.ShowDeBuffHurtNum(tick.amount);
    }

    void operator()(const outcome::Healed& heal) const {
        unit_.showHpChange(heal.hp);
        unit_.later(delay_, [&unit = unit_, heal] { unit.ShowHealNum(heal.amount); });
    }

    void operator()(const outcome::BuffApplied& buff) const { unit_.showBuff(buff.effectId, buff.index); }

    void operator()(const outcome::BuffsPurged& purge) const {
        // Two sets of loops end here: those of the ids the rules removed, and those of the icons
        // that the buff bar drops for this type.
        for (const int id : purge.removed) unit_.stopBuffAnimationByID(id);
        for (const int id : unit_.panel_->buffBar().removeAllOfType(purge.type)) unit_.stopBuffAnimationByID(id);
    }

    // The gauge is read back from the unit, not taken from the outcome.
    void operator()(const outcome::SkillGaugeMoved& /*move*/) const { unit_.setSkillCD(unit_.getSkillCD()); }

    void operator()(const outcome::Restrained& mark) const { unit_.panel_->showRestrain(mark.state); }

    void operator()(const outcome::Leeched& leech) const {
        attacker_->showHpChange(leech.hp);
        attacker_->ShowHealNum(leech.amount);
    }

    void operator()(const outcome::Reflected& reflection) const {
        attacker_->showHpChange(reflection.hp);
        // A projectile or a release effect may strike after the attack's animation is over; only a flinch is left
        // then to end in the attacker's death.
        attacker_->ShowHurtNum(reflection.amount, false, attacker_->getHP() <= 0);
    }

private:
    Role& unit_;
    Role* attacker_;
    float delay_;
};

void Role::show(const Outcomes& outcomes, Role* attacker, float delay) {
    for (const Outcome& outcome : outcomes) std::visit(OutcomeViewer(*this, attacker, delay), outcome);
}

// The hit effects start first. The rules then work on both combatants, and the outcomes they
// return are shown in order.
void Role::Damage(Role& attacker, const Skill* skill, const HitArgs& args, float delay) {
    if (skill) showSkillHit(*skill, &attacker);
    show(Combat::Damage(combat_, attacker.combat_, skill, args), &attacker, delay);
}

void Role::DamagedByCommander(const Skill& skill, const HitArgs& args) {
    showSkillHit(skill, nullptr);
    show(Combat::DamagedByCommander(combat_, skill, args));
}

void Role::OnNormalDamage(double amount, bool isCritical, float delay) {
    show({Combat::OnNormalDamage(combat_, amount, isCritical)}, nullptr, delay);
}

// Replays a recorded hit. The attacker may be missing, in which case the rules get a null pointer
// and no effect plays on its side.
void Role::Record_Damage(const RecordedHit& hit, Role* attacker, const Skill* skill) {
    if (skill) showSkillHit(*skill, attacker);
    show(Combat::Record_Damage(combat_, attacker ? &attacker->combat_ : nullptr, skill, hit), attacker);
}

void Role::showSkillHit(const Skill& skill, Role* attacker) {
    if (std::ranges::count(kPlainHitEffects, skill.hitAdditionalEffect.name) > 0) {
        emplace<EffectSkeleton>(skill.hitAdditionalEffect.name)->playOnce();
    } else {
        playOnce(*this, skill.hitAdditionalEffect);
    }
    // This cue comes from the attacker's own current skill, not from the skill passed in, and
    // plays on the attacker.
    if (attacker) playOnce(*attacker, attacker->s().hitWeEffect);
}

void Role::showHpChange(HpChange change) {
    panel_->showHp(change.after);
    // The followers hear of each change, so this has to come before the early return below.
    if (followers_.loseTo(change)) playDeathSound();
    // Passes only when the health falls through the half: 0.6 to 0.4 does, 0.4 to 0.3 was already
    // below, and a fall to exactly 0.5 does not count.
    if (change.before < kWeakenedBelow || change.after >= kWeakenedBelow) return;
    // A frame later, because a host may set the health before it has placed the unit.
    later(0, [this] {
        // The unit may have died while this waited, and a dead unit must not look weakened.
        if (isDead() || ani_state() == AniState::Dead) return;
        showWeakened();
        for (Follower* follower : followTable()) follower->showWeakened();
    });
}

// The host's hurt display is optional and is told only of units that are not on the left, outside
// tactics fights. Without the reaction the number floats but the unit does not flinch, as for a
// reflected hit that leaves the attacker alive.
void Role::ShowHurtNum(double amount, bool isCritical, bool withReaction) {
    if (showHurtUI && combat_.side != Side::Left && !combat_.isTacticsFight) showHurtUI(amount);
    if (withReaction) Hurt();
    FloatingText::damage(*this, amount, isCritical);
}

void Role::ShowDeBuffHurtNum(double amount) {
    Hurt();
    FloatingText::damageOverTime(*this, amount);
}

void Role::ShowHealNum(double amount) {
    FloatingText::heal(*this, amount);
}

void Role::ShowMiss(const Role* attacker) {
    // The emoticon needs an attacker, a tactics fight and a monster; the floating text appears in
    // any case.
    if (attacker && combat_.isTacticsFight && combat_.isMonster) PlayEmoticon(Emote::Misery);
    FloatingText::miss(*this);
}

void Role::ShowDodge() {
    FloatingText::miss(*this, Color::rgb(0x8fe05a));
}

void Role::showBuff(int effectId, int index) {
    panel_->buffBar().addBuff(effectId);
    const EffectTemplate effect = EffectTemplate::load(effectId);
    if (const SkeletonCue& loop = effect.effectContinuousEffect) {
        // The loop of an earlier application goes first, so that applying an effect again does not
        // stack a second one.
        stopBuffAnimationByID(effectId);
        // The tag carries the effect id, which puts the loop in the range that
        // stopAllBuffAnimation clears.
        add(std::make_unique<SkeletonPlayer>(skeletonFile(loop.name)), kBuffZ, kBuffTagBase + effectId)
            ->setAnimation(loop.action, true);
    }
    if (!effect.effectTxtAnimation.empty()) {
        // Index 0 floats at once, index 3 after 0.3 seconds.
        panel_->floatEffectName(effect.effectTxtAnimation, static_cast<float>(index) * kSecondsPerEffectName);
    }
}

void Role::BuffRoundStart() {
    show(Combat::BuffRoundStart(combat_));
}

void Role::BuffRoundEnd() {
    // roundEnd changes the buff list and returns the ids whose loops must stop. The bar is
    // refilled afterwards, because updateBuffBar reads that list.
    for (const int id : combat_.buff.roundEnd()) stopBuffAnimationByID(id);
    updateBuffBar();
}

void Role::RecordBuffRoundStart(int effectId, double amount) {
    // The effect's continuous cue plays a single time here, to mark the recorded tick, and is not
    // looped.
    playOnce(*this, EffectTemplate::load(effectId).effectContinuousEffect);
    show(Combat::RecordBuffRoundStart(combat_, effectId, amount));
}

void Role::hideBuff(int effectId) {
    panel_->buffBar().removeBuff(effectId);
    stopBuffAnimationByID(effectId);
}

void Role::stopAllBuffAnimation() {
    for (Node* child : children()) {
        // Buffs are told from other children by tag alone. The range ends just before
        // kLampstandTag, so the tagged marks stay.
        if (child->tag() >= kBuffTagBase && child->tag() < kBuffTagBase + kBuffTags) child->removeFromParent();
    }
}

void Role::updateBuffBar() {
    std::vector<int> ids;
    for (const Buff& buff : combat_.buff.buffList()) ids.push_back(buff.id);
    panel_->buffBar().setBuffs(ids);
}

}  // namespace salient
