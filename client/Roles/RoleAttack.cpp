/*
 * Carries a unit's attack from its start to the hits it reports. A begin call stores the arguments
 * and resets the state of the attack, perform starts the animation, and named events of the rig
 * then lead to a direct hit, to projectiles or to a release effect. These paths build their
 * records with nextHit and hand them to the host through report. The members belong to the latest
 * attack, so projectiles and release effects, which may outlast it, take their own copies of what
 * they need.
 */
#include "client/Roles/RoleAttack.h"

#include "client/Effect/EffectManager.h"
#include "client/Effect/EffectSkeleton.h"
#include "client/Effect/Flyer.h"
#include "client/Roles/Role.h"
#include "client/Widget/SkeletonPlayer.h"

namespace salient {
namespace {

using engine::SkeletonEvent;
using engine::SkeletonSignal;

constexpr Vec2 kOpeningPosition{0, 50};
constexpr Vec2 kCommonBuffPosition{0, 30};
constexpr int kAttackEffectZ = 10000;

constexpr float kMuzzleReach = 95;
constexpr float kFlightHeight = 78;
constexpr int kProjectileZ = 1100;
constexpr float kImpactShakeSeconds = 0.35f;
constexpr float kImpactShakeStrength = 5;

// Release effects are placed in fractions of the visible size.
constexpr int kRowRange = 202;
constexpr std::array kColumnRanges{301, 302};
constexpr std::array kRowHeights{0.7f, 0.5f, 0.3f};
constexpr std::array kColumnsOnLeft{0.35f, 0.2f, 0.05f};
constexpr std::array kColumnsOnRight{0.15f, 0.25f, 0.45f};
constexpr float kColumnHeight = 0.45f;
constexpr float kFullScreenHeight = 0.52f;

// The result is a fraction of the visible size, not a position. Full-screen skills need no
// targets; row and column skills go by the first target alone. Other skill types, an empty target
// list and an unlisted range all give the default Vec2.
Vec2 releaseFractions(const Skill& skill, const std::vector<HitTarget>& targets, Side side) {
    const float middle = side == Side::Left ? 0.22f : 0.28f;
    if (skill.skillType == SkillType::FullScreen) return {middle, kFullScreenHeight};
    if (!strikesTheField(skill.skillType) || targets.empty()) return {};
    const int range = static_cast<int>(skill.battleEffectRange);
    const Slot first = targets.front().pos;
    // Rows count from 1, so a first target in row 2 on the left gives {0.22, 0.5}. A row outside 1
    // to 3 makes at() throw.
    if (range == kRowRange) return {middle, kRowHeights.at(static_cast<std::size_t>(rowOf(first) - 1))};
    if (std::ranges::count(kColumnRanges, range) == 0) return {};
    // The columns run in opposite directions: with a higher column number the fraction falls on
    // the left (0.35, 0.2, 0.05) and rises on the right (0.15, 0.25, 0.45).
    const auto& columns = side == Side::Left ? kColumnsOnLeft : kColumnsOnRight;
    return {columns.at(static_cast<std::size_t>(columnOf(first) - 1)), kColumnHeight};
}

}  // namespace

bool strikesTheField(SkillType type) {
    return type == SkillType::FullScreen || type == SkillType::Column || type == SkillType::Row;
}

Vec2 releaseEffectPosition(const Skill& skill, const std::vector<HitTarget>& targets, Side side) {
    return Director::get().visibleRect().size.at(releaseFractions(skill, targets, side));
}

// Clearing animation_ matters: endsWith then matches no named animation until perform has run, and
// the callback of the opening effect can tell that the skill has not started. fireEffect_ is left
// alone, as it is reused from one skill to the next.
void RoleAttack::begin(AttackArgs args, bool isSkill) {
    args_ = std::move(args);
    animation_.clear();
    isSkill_ = isSkill;
    awaitsRelease_ = isSkill;
    hitIndex_ = 1;
}

void RoleAttack::beginShot(AttackArgs args) {
    begin(std::move(args), false);
    perform(UnitAnimation::kShoot);
}

void RoleAttack::beginSkill(AttackArgs args) {
    // A skill is one batch, so endsWith holds as soon as its own animation completes.
    args.curTargetsBatch = args.allTargetsBatch = 1;
    begin(std::move(args), true);
    auto* opening = unit_.emplace<EffectSkeleton>("skill");
    opening->setPosition(kOpeningPosition);
    opening->setEventCallback([this](const SkeletonEvent& event) {
        if (event.name != "skill") return;
        unit_.later(0, [this] {
            // By the time this runs, a shot may have replaced the skill, or an earlier event may
            // have started it. Either way the call is dropped, so the skill is not performed
            // twice.
            if (isSkill_ && animation_.empty()) perform(unit_.s().animateFileName);
        });
    });
    opening->playOnce();
}

void RoleAttack::perform(std::string_view animation) {
    if (unit_.ani_state() != AniState::Dead) {
        // onTheMove may answer with another name than the one asked for. The answer is kept,
        // because endsWith compares it with the animation that completes.
        animation_ = unit_.onTheMove(animation);
        unit_.setAnimation(animation_);
        // That may have ended the flinch from a fatal hit, and with it the unit.
        if (!unit_.isDead()) return unit_.whenComplete(animation_, args_.callback);
    }
    // It fires nothing, but whoever waits for the attack must not wait for ever.
    if (args_.callback) unit_.later(0, args_.callback);
}

// In batch 1 of 2 this is false even for the right animation, since another batch is still to
// come; in batch 2 of 2 it is true.
bool RoleAttack::endsWith(const std::string& animation) const {
    return animation == animation_ && args_.curTargetsBatch >= args_.allTargetsBatch;
}

void RoleAttack::onEvent(const SkeletonEvent& event) {
    if (event.name == "damage") onDamageEvent();
    if (event.name == "skill") onSkillEvent();
}

// A skill with a flyer launches projectiles unless it has both a fire and a release effect. Plain
// shots, and skills without a release effect, strike their targets directly. For the remaining
// skills nothing happens here, because the events of the release effect deliver the hits.
void RoleAttack::onDamageEvent() {
    const Skill& skill = unit_.s();
    if (isSkill_ && !skill.flyer.empty() && !(skill.fireEffect && skill.releaseEffect)) {
        launchProjectiles();
    } else if (!isSkill_ || !skill.releaseEffect) {
        report(nextHit(args_.target));
    }
}

// Each call uses up one number of the attack, starting at 1. A null skill marks a plain shot,
// whose count comes from attackNumber. The record points to the unit's skill and does not own it.
HitRecord RoleAttack::nextHit(std::vector<HitTarget> targets) {
    HitRecord hit;
    hit.skill = isSkill_ ? &unit_.s() : nullptr;
    hit.targets = std::move(targets);
    hit.hitIndex = hitIndex_++;
    hit.hitCount = isSkill_ ? unit_.s().hitCount() : unit_.combat().attackNumber;
    hit.curTargetsBatch = args_.curTargetsBatch;
    hit.allTargetsBatch = args_.allTargetsBatch;
    hit.isConverge = args_.isConverge;
    return hit;
}

void RoleAttack::report(const HitRecord& hit) {
    // A copy, since the host may replace its callback from within it.
    if (const auto callback = unit_.DmgCallback) callback(unit_, hit);
}

void RoleAttack::launchProjectiles() {
    Node* const layer = args_.effectlayer ? args_.effectlayer.get() : unit_.parent();
    const bool facesLeft = unit_.scaleX() < 0;
    const Vec2 muzzle =
        layer->toLocal(unit_.worldPosition()) + Vec2{facesLeft ? -kMuzzleReach : kMuzzleReach, kFlightHeight};
    // Shared by the flyers of this launch, so each landing learns how many are still under way:
    // with three, the records carry 2, 1 and 0 in order of landing.
    const auto inFlight = std::make_shared<int>(static_cast<int>(args_.targetPos.size()));

    for (std::size_t index = 0; index < args_.targetPos.size(); ++index) {
        HitRecord hit = nextHit({});
        // Positions decide how many flyers there are. One without a target at the same index still
        // flies, and reports a hit with no targets.
        if (index < args_.target.size()) hit.targets = {args_.target[index]};
        // Overrides the running number from nextHit, so each projectile counts as a first hit.
        hit.hitIndex = 1;
        hit.isProjectile = true;
        auto* flyer = layer->add(std::make_unique<Flyer>(unit_.s().flyer, facesLeft), kProjectileZ);
        // The unit may be gone when the flyer lands, so `unit` is tested before report is called
        // through `this`. The hit is a copy that the lambda may change, as its count is filled in
        // on landing.
        const auto arrive = [unit = Ref<Role>(&unit_), this, flyer, layer, inFlight, hit]() mutable {
            flyer->removeFromParent();
            EffectManager::Shake(layer, kImpactShakeSeconds, kImpactShakeStrength);
            hit.projectilesInFlight = --*inFlight;
            if (unit) report(hit);
        };
        flyer->launch(muzzle, args_.targetPos[index] + Vec2{0, kFlightHeight}, Flyer::kindOf(unit_.s().flightPath),
                      arrive);
    }
}

void RoleAttack::onSkillEvent() {
    const SkeletonCue& cue = unit_.s().fireEffect;
    if (!cue) return release();
    // Made once and bound to the bone, then only given its animation again. With a fire effect,
    // the release waits for that effect's "start" event; without one it follows at once.
    if (!fireEffect_) {
        auto effect = std::make_unique<SkeletonPlayer>(skeletonFile(cue.name));
        effect->setVisible(!unit_.combat().isTacticsFight);
        effect->addEventHandler("start", [this] { release(); });
        fireEffect_ = effect.get();
        unit_.bindToBone(std::move(effect), "skill");
    }
    fireEffect_->setAnimation(cue.action);
}

void RoleAttack::release() {
    // Lets one release through per skill: repeated events find the flag already cleared, and a
    // plain shot never sets it.
    if (!std::exchange(awaitsRelease_, false)) return;
    if (unit_.s().hasBuffOrDebuff()) {
        auto* glow = unit_.add(std::make_unique<engine::Skeleton>("res/ui_animation/common_buff.json"), kAttackEffectZ);
        glow->setPosition(kCommonBuffPosition);
        glow->playAndRemove("animation");
    }
    if (unit_.s().releaseEffect) playReleaseEffect();
}

void RoleAttack::playReleaseEffect() {
    const Skill& skill = unit_.s();
    auto effect = std::make_unique<SkeletonPlayer>(skeletonFile(skill.releaseEffect.name));
    effect->setVisible(!unit_.combat().isTacticsFight);
    if (unit_.combat().side != Side::Left && skill.effectReverse) effect->setScaleX(-1);
    // The effect can still send events after another begin has replaced args_, so it keeps the
    // arguments of its own attack.
    effect->listen(&unit_, [this, args = args_](const SkeletonEvent& event) {
        if (event.signal == SkeletonSignal::Event) onReleaseEvent(event, args);
    });
    effect->playAndRemove(skill.releaseEffect.action);
    if (args_.fullScreenLayer) {
        effect->setPosition(releaseEffectPosition(skill, args_.target, args_.fullScreenSide));
        args_.fullScreenLayer->add(std::move(effect), kAttackEffectZ);
    } else {
        unit_.add(std::move(effect));
    }
}

// On a full-screen layer, damage counts for field-striking skills alone, and the text of the event
// picks the targets. Without that layer each "damage" event strikes the whole target list.
void RoleAttack::onReleaseEvent(const SkeletonEvent& event, const AttackArgs& args) {
    const Skill& skill = unit_.s();
    if (event.name == "damage" && (!args.fullScreenLayer || strikesTheField(skill.skillType))) {
        HitRecord hit =
            nextHit(args.fullScreenLayer ? targetsOfEvent(args.target, event.text, skill.skillType) : args.target);
        hit.isReleaseEffect = true;
        report(hit);
    }
    // A tactics fight shakes the effect layer, any other fight the full-screen layer. If that
    // layer is absent, or the event has no text to take the duration from, nothing shakes.
    const Ref<Node>& shaken = unit_.combat().isTacticsFight ? args.effectlayer : args.fullScreenLayer;
    if (event.name == "shock" && !event.text.empty() && shaken) {
        EffectManager::Shake(shaken.get(), EffectManager::shockSeconds(event.text));
    }
}

}  // namespace salient
