/*
 * Stages a commander's skill in up to two steps that the caller chains through callbacks: a
 * spotlight on the units concerned, then either the parts' effects or a convergence fire. The
 * parts of one release play side by side and share a Release, which numbers their hits and decides
 * when the whole is over. Hits are handed to the caller's OnHit, while a convergence fire goes
 * through the units' own Shoot.
 */
#include "client/Layer/Battle/CommanderStrike.h"

#include <utility>

#include "client/Com/SoundEffects.h"
#include "client/Effect/EffectManager.h"
#include "client/Effect/EffectSkeleton.h"
#include "client/Widget/SkeletonPlayer.h"

namespace salient {
namespace {

constexpr float kSkillTimeSeconds = 1.5f;
constexpr int kEffectZ = 10000;

constexpr float kNoTargetSeconds = 0.1f;
constexpr float kAimSeconds = 1.5f;
constexpr float kVolleySeconds = 1.5f;
constexpr float kSlowMotion = 0.5f;

// The last unit speaks for the whole list. An empty list gives false, the same as one that ends on
// the right.
bool endsOnLeft(const UnitList& units) {
    return !units.empty() && units.back()->side() == Side::Left;
}

}  // namespace

/// The count that the parts of one release share.
struct CommanderStrike::Release {
    void deliver(const Part& part, std::vector<HitTarget> targets) {
        // The hit is reported before the release can finish, so the caller has handled the last
        // one when done runs. The record points to the part's skill instead of copying it.
        onHit(part.struck,
              {.skill = &part.skill, .targets = std::move(targets), .hitIndex = ++hits, .hitCount = allHits});
        if (hits == allHits) finish();
    }

    void endPart() {
        if (--partsPlaying == 0) finish();
    }

    void finish() {
        // Both the last hit and the end of the last part can lead here. Emptying done before the
        // call makes it run once.
        if (done) std::exchange(done, nullptr)();
    }

    OnHit onHit;
    std::function<void()> done;
    std::size_t partsPlaying = 0;
    int allHits = 0;
    int hits = 0;
};

void CommanderStrike::commanderOnSkillTime(Side caster, UnitList users, const UnitList& targets,
                                           std::function<void()> over) {
    hud_.avatar(opposite(caster)).PlayByName("shock");
    for (const auto& user : users) user->ShowJiQi();
    // Units are marked as targets just when the two lists end on different sides; a skill on the
    // caster's own army passes an empty list.
    Battlefield::showUserAndTarget(users, endsOnLeft(users) == endsOnLeft(targets) ? UnitList{} : targets);

    UnitList lifted = std::move(users);
    lifted.insert(lifted.end(), targets.begin(), targets.end());
    field_.spotlight(lifted);
    delay(kSkillTimeSeconds, [this, lifted, over = std::move(over)] {
        field_.endSpotlight(lifted);
        over();
    });
}

void CommanderStrike::playParts(Side caster, const std::vector<Part>& parts, OnHit onHit, std::function<void()> done) {
    const auto release = std::make_shared<Release>(Release{std::move(onHit), std::move(done), parts.size()});
    // The total must stand before any part plays, because a part without an effect delivers at
    // once. With hit counts of 1 and 2, its hit has to read 1 of 3; a total still at 1 would end
    // the release there.
    for (const Part& part : parts) release->allHits += part.skill.hitCount();
    for (const Part& part : parts) playPart(caster, part, release);
    if (parts.empty()) release->finish();
}

void CommanderStrike::playPart(Side caster, const Part& part, const std::shared_ptr<Release>& release) {
    const Skill& skill = part.skill;
    if (!skill.releaseEffect) {
        release->deliver(part, part.targets);
        return release->endPart();
    }

    BattleHalf& half = field_.half(part.struck);
    auto* effect = half.add(std::make_unique<SkeletonPlayer>(skeletonFile(skill.releaseEffect.name)), kEffectZ);
    effect->setPosition(releaseEffectPosition(skill, part.targets, part.struck));
    if (caster == Side::Right && part.struck == Side::Left && skill.effectReverse) effect->setScaleX(-1);
    if (strikesTheField(skill.skillType)) {
        // The handler holds its own copy of the part, since the event comes after playParts has
        // returned and the caller's vector may be gone.
        effect->addEventHandler("damage", [part, release](const std::string& markers) {
            release->deliver(part, targetsOfEvent(part.targets, markers, part.skill.skillType));
        });
    }
    effect->addEventHandler("shock", [&half](const std::string& duration) {
        if (!duration.empty()) EffectManager::Shake(&half, EffectManager::shockSeconds(duration));
    });
    effect->Play(skill.releaseEffect.action, false, [effect, release] {
        effect->removeFromParent();
        release->endPart();
    });
}

void CommanderStrike::ConvergeFire(Side caster, std::optional<HitTarget> target, std::function<void()> done) {
    const Side struck = opposite(caster);
    const Ref<BattleUnit> victim = target ? field_.at({struck, target->pos}) : nullptr;
    if (!victim) return delay(kNoTargetSeconds, std::move(done));

    hud_.avatar(caster).PlayByName("happy");
    hud_.avatar(struck).PlayByName("shock");
    se::PlayEffect("res/sound/aim.mp3");
    victim->ShowConvergeSelectedMark();
    victim->setLifted(true);
    field_.setTimeScale(kSlowMotion);
    field_.half(caster).dim(BattleHalf::Dim::UnderUnits);
    field_.half(struck).dim(BattleHalf::Dim::OverUnits);
    for (BattleUnit* unit : field_.half(caster).army()) unit->ShowJiQi();

    // Normal speed returns before the shots, so the slow motion covers the aiming alone. The aim
    // is copied because the parameter is gone by then.
    const auto volley = [this, caster, victim, aim = *target] {
        field_.setTimeScale(1);
        for (BattleUnit* unit : field_.half(caster).army()) unit->Shoot({.target = {aim}, .isConverge = true});
        if (victim) victim->RemoveConvergeLock();
    };
    // Aiming and volley take 1.5 seconds each, so done follows after 3 seconds of the sequence,
    // whether or not the shots have landed.
    run(act::sequence({act::delay(kAimSeconds), act::call(volley), act::delay(kVolleySeconds),
                       act::call([this, victim] { field_.endSpotlight({victim}); }), act::call(std::move(done))}));
}

}  // namespace salient
