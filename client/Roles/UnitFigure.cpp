/*
 * Drives the rig of a unit or follower and the effects of its wounds and death. When an animation
 * starts, onSignal() derives running_ and, for some animations, state_ from its name; when a
 * one-shot ends, it queues running or idling according to running_, so callers need not chain that
 * themselves. The weakened effect is held in weakened_, which showWeakened() replaces and the
 * other weakened methods hide, move or take off.
 */
#include "client/Roles/UnitFigure.h"

#include "base/Random.h"
#include "client/Com/SoundEffects.h"

namespace salient {
namespace {

using namespace UnitAnimation;

constexpr int kEffectZ = 2;
constexpr float kPulseSeconds = 0.5f;
constexpr int kSkillAnimations = 7;
constexpr int kDeathSounds = 4;
constexpr int kStains = 5;
constexpr float kQuickMix = 0.1f;
constexpr float kSlowMix = 0.2f;

struct Blending {
    std::string_view from;
    std::string_view to;
    float seconds = kQuickMix;
};

// Each pair works in one direction only, so running to shooting and back are two entries. A pair
// without a time takes 0.1 s.
constexpr Blending kBlendings[] = {
    {kIdle, kRun, kSlowMix}, {kIdle, kRunShoot}, {kIdle, kHurt},     {kIdle, kHurt2},  {kRun, kShoot, kSlowMix},
    {kRun, kRunShoot},       {kRun, kRunStop},   {kRun, kHurt},      {kRun, kHurt2},   {kLanding, kRun},
    {kDash, kRun},           {kRunShoot, kRun},  {kRunShoot, kIdle}, {kRunStop, kRun}, {kShoot, kRun, kSlowMix},
    {kHurt, kRun},           {kHurt, kIdle},     {kHurt2, kRun},     {kHurt2, kIdle},
};

/// The first stain is as likely as three of the others.
std::string drawStain() {
    // Rolls 0 to 6: 4 gives blood_04, while 0, 1 and 6 give blood_01.
    const int roll = base::Random::cosmetics().between(0, kStains + 1);
    return fmt::format("blood_0{}", roll >= 1 && roll <= kStains ? roll : 1);
}

}  // namespace

UnitFigure::UnitFigure(std::string_view file, float scale, Occupation occupation, EffectScales effectScales)
    : Skeleton(file, scale), occupation_(occupation), effectScales_(effectScales) {
    for (const auto& [from, to, seconds] : kBlendings) setMix(from, to, seconds);
    for (int skill = 0; skill < kSkillAnimations; ++skill) setMix(kRun, fmt::format("run_skill0{}", skill), kQuickMix);
}

std::string UnitFigure::onTheMove(std::string_view animation) const {
    return fmt::format("{}{}", running_ ? "run_" : "", animation);
}

void UnitFigure::onSignal(const engine::SkeletonEvent& event) {
    const std::string& name = event.animation;
    if (event.signal == engine::SkeletonSignal::Start) {
        // Tested before the search for run, which run_stop would match too.
        if (name == kIdle || name == kRunStop) {
            running_ = false;
            state_ = AniState::Stand;
        } else if (name.find(kRun) != name.npos) {
            // Running skills such as run_skill03 come here too: they count as running but leave
            // state_ as it was.
            running_ = true;
            if (name == kRun) state_ = AniState::Run;
            if (name == kRunShoot) state_ = AniState::Shoot;
        }
    }
    const bool isLoop = name == kRun || name == kIdle || name == kDash;
    if (event.signal == engine::SkeletonSignal::Complete && !isLoop && isActive()) {
        addAnimation(running_ ? kRun : kIdle, true);
    }
}

void UnitFigure::settle() {
    if (state_ == AniState::Stand) return;
    if (state_ == AniState::Run || state_ == AniState::RunShoot) setAnimation(kRunStop);
    addAnimation(kIdle, true);
    // Set at once, so that a second call does nothing even before the idle animation has begun.
    state_ = AniState::Stand;
}

void UnitFigure::pulse(Color color) {
    stopAllActions();
    // White is set directly, as a tint stopped halfway would otherwise stay.
    if (color == Color::White) return setColor(color);
    run(act::forever(act::sequence(
        {act::tintTo(kPulseSeconds, color), act::tintTo(kPulseSeconds, Color::White), act::delay(kPulseSeconds)})));
}

void UnitFigure::showWeakened() {
    removeWeakened();
    if (occupation_ != Occupation::Infantry) {
        weakened_ = add(std::make_unique<Skeleton>("res/effects/canxue.json", effectScales_.weakened), kEffectZ);
        weakened_->setAnimation("effect", true);
    } else if (Node* const host = ground()) {
        weakened_ = host->add(std::make_unique<Skeleton>("res/effects/blood.json", effectScales_.weakened), kEffectZ);
        // The stain lies on the ground node, so the figure's position is carried one level up when
        // that node is not its parent, which means it has to be the parent's own parent.
        weakened_->setPosition(host == parent() ? position() : parent()->localToParent().apply(position()));
        weakened_->setAnimation(drawStain(), true);
    }
}

void UnitFigure::hideWeakened() {
    if (weakened_) weakened_->setVisible(false);
}

void UnitFigure::removeWeakened() {
    if (weakened_) weakened_->removeFromParent();
}

void UnitFigure::driftStain(float distance) {
    // Smoke is a child of the vehicle and moves with it, so only a stain on the ground is shifted.
    if (weakened_ && weakened_->parent() != this) weakened_->setX(weakened_->x() + distance);
}

void UnitFigure::fall() {
    setAnimation(base::Random::cosmetics().between(0, 1) == 1 ? "die1" : "die2");
}

void UnitFigure::showRemains() {
    if (occupation_ == Occupation::Tank || occupation_ == Occupation::Artillery) {
        emplace<Skeleton>("res/effects/tankpao_die.json", effectScales_.wreck)->playAndRemove("tankpao_die");
    }
    add(std::make_unique<Skeleton>("res/efx/ghost.json", effectScales_.ghost), kEffectZ)->playAndRemove("animation");
}

void UnitFigure::playDeathSound() {
    se::PlayEffect(fmt::format("res/sound/s_die0{}.mp3", base::Random::cosmetics().between(1, kDeathSounds)));
}

}  // namespace salient
