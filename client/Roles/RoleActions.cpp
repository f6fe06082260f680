// What a unit does when ordered, and how it keeps step with its rig.
#include "client/Com/SoundEffects.h"
#include "client/Roles/FloatingText.h"
#include "client/Roles/Role.h"
#include "client/Widget/SkeletonPlayer.h"
#include "engine/Particle/ParticleSystem.h"

namespace salient {
namespace {

using namespace UnitAnimation;
using engine::SkeletonSignal;

constexpr float kRecordedDeathDelay = 0.3f;
constexpr int kDeathEffectZ = 10001;
/// The rigs' ground lies a little above their origin.
constexpr Vec2 kDustPosition{-10, 16};

}  // namespace

void Role::Stand() {
    if (ani_state() == AniState::Dead) return;
    settle();
    for (Follower* follower : followTable()) follower->followStand();
}

void Role::startRunning(std::string_view animation) {
    if (ani_state() == AniState::Dead || ani_state() == AniState::Run) return;
    setAnimation(animation, true);
    setState(AniState::Run);
}

void Role::Run() {
    startRunning(kRun);
    // The followers get the order even if the unit itself ignored it; each has its own guard
    // against restarting or running when dead.
    for (Follower* follower : followTable()) follower->followRun();
}

void Role::FastRun() {
    startRunning(kDash);
    for (Follower* follower : followTable()) follower->followFastRun();
}

void Role::Shoot(AttackArgs args) {
    // This state is what makes Hurt leave the unit alone until the attack is over.
    if (ani_state() != AniState::Dead) setState(AniState::Shoot);
    attack_.beginShot(std::move(args));
    for (Follower* follower : followTable()) follower->followShoot();
}

void Role::UseSkill(AttackArgs args) {
    FloatingText::skillName(*this, s().name);
    if (ani_state() != AniState::Dead) setState(AniState::Skill);
    attack_.beginSkill(std::move(args));
    for (Follower* follower : followTable()) follower->followUseSkill(s().animateFileName);
}

void Role::Landing(LandingArgs args) {
    if (ani_state() == AniState::Dead) return;
    setState(AniState::Landing);
    HideUI();
    // Registered before the animation starts, so its completion cannot be missed. Only the
    // callback is moved out of args, which leaves args.isrun readable below.
    whenComplete(kLanding, [this, callback = std::move(args.callback)] {
        ShowUI();
        if (callback) callback();
    });
    setAnimation(kLanding);
    setRunning(args.isrun);
    for (Follower* follower : followTable()) follower->followLanding(args.isrun);
}

void Role::Win() {
    if (ani_state() == AniState::Dead) return;
    setState(AniState::Win);
    setRunning(false);
    setAnimation(kWin, true);
    for (Follower* follower : followTable()) follower->followWin();
}

void Role::Hurt() {
    const AniState state = ani_state();
    const bool isAttacking = state == AniState::Shoot || state == AniState::RunShoot || state == AniState::Skill;
    // Two kinds of death are checked: isDead() is the rules' verdict, the animation state is what
    // is on screen. dieIfDoomed can set the first a moment before Dead() sets the second, and no
    // flinch may start in between.
    if (!isDead() && state != AniState::Dead && !isAttacking) {
        setAnimation(kHurt);
        setState(AniState::Hurt);
    }
    for (Follower* follower : followTable()) follower->followHurt();
}

void Role::Dead(bool withSound, bool withFollowers) {
    // Tests the animation state and not isDead(), which dieIfDoomed has already set when it calls
    // this. A second call ends here, so the host is not told twice.
    if (ani_state() == AniState::Dead) return;
    stopAllBuffAnimation();
    setState(AniState::Dead);
    // Without a dieWay the rig falls by itself; otherwise the unit is hidden and a separate effect
    // takes its place.
    combat_.dieWay.empty() ? fall() : playDeathEffect();
    showRemains();
    if (withSound) playDeathSound();
    ShowConvergeMark(false);
    HideUI();
    hideSelectCricle();
    removeWeakened();
    // Followers that survive the unit lose their weakened look too.
    for (Follower* follower : followTable()) follower->removeWeakened();
    if (withFollowers) {
        followers_.killAll();
        // This sound is for the followers, so it plays even when withSound is false.
        playDeathSound();
    }
    // Comes last because the host may remove the unit in it. The copy keeps the function alive
    // even if the call replaces or destroys DeadCallback.
    if (const auto callback = DeadCallback) callback(*this);
}

void Role::playDeathEffect() {
    setVisible(false);
    clearAnimation();
    if (!parent()) return;
    const std::string file = fmt::format("res/ui_animation/{}.json", combat_.dieWay);
    // Added to the parent, since a child of the hidden unit would not be seen. A unit without a
    // parent has simply vanished by now.
    auto* effect = parent()->add(std::make_unique<SkeletonPlayer>(file), kDeathEffectZ);
    effect->setPosition(position());
    if (combat_.side != Side::Left) effect->setScaleX(-1);
    effect->playAndRemove("animation");
}

void Role::dieIfDoomed() {
    if (isDead() || ani_state() == AniState::Dead) return;
    // In a record the record decides, whatever the health shows; elsewhere health of 0 or less
    // does.
    if (args_.isrecord ? !combat_.isRecordDead : getHP() > 0) return;
    // In live play the unit counts as dead from here on, so a second signal schedules nothing. In
    // a record it stays alive for the 0.3 s until the timer fires; if another signal schedules it
    // again, the repeated Dead() returns at once.
    combat_.isDead = !args_.isrecord;
    // Even with a delay of 0 this runs after onSignal has finished with the current event. It uses
    // later() so that a host calling stopAllActions cannot cancel the death.
    later(args_.isrecord ? kRecordedDeathDelay : 0, [this] {
        // Set before Dead(), so that DeadCallback already finds the unit dead.
        combat_.isDead = true;
        hideLampstand();
        Dead();
    });
}

void Role::onSignal(const engine::SkeletonEvent& event) {
    const std::string& name = event.animation;
    // A unit cannot flinch while it attacks, so the end of its attack stands in for the end of the flinch.
    const bool hasFlinched = event.signal == SkeletonSignal::End && (name == kHurt || name == kHurt2);
    const bool hasFired = event.signal == SkeletonSignal::Complete && attack_.endsWith(name);
    if (hasFlinched || hasFired) dieIfDoomed();

    UnitFigure::onSignal(event);
    if (event.signal == SkeletonSignal::Start) {
        // Any animation with "skill" in its name puts the unit in the skill state, however it was
        // started.
        if (name.find("skill") != name.npos) setState(AniState::Skill);
        updateDust();
    } else if (event.signal == SkeletonSignal::Event) {
        if (event.name == "sound") playSound(event);
        if (DmgCallback) attack_.onEvent(event);
    }
}

void Role::playSound(const engine::SkeletonEvent& event) const {
    // Sounds in the "die1" animation are skipped because Dead() plays the death sound itself, when
    // asked to.
    if (event.animation == "die1" || event.text.empty() || event.text == "step_02") return;
    se::PlayEffect(fmt::format("res/sound/{}.mp3", event.text));
}

void Role::updateDust() {
    // Runs at each animation start: dust stops when the unit no longer runs or is dead, is created
    // on the first run and is reused on later ones.
    if (!isRun() || isDead() || ani_state() == AniState::Dead) {
        if (dust_) dust_->stop();
    } else if (!dust_) {
        // As a child it turns with the unit, so it always blows backwards.
        dust_ = emplace<engine::ParticleSystem>(isTank() ? "res/particle/steplizi/steplizi_tank.plist"
                                                         : "res/particle/steplizi/steplizi.plist");
        dust_->setPosition(kDustPosition);
    } else if (!dust_->isActive()) {
        // Reached only when an earlier stop has ended the dust; one that is still blowing is not
        // started over.
        dust_->restart();
    }
}

}  // namespace salient
