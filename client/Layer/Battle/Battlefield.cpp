/*
 * Joins two battle halves into one field and runs what happens on both: entry, hits, spotlights,
 * slow motion and the ending. Callers trigger these through methods that return at once and finish
 * by delays, animation events or callbacks. Each frame, onUpdate takes the dead out of their
 * armies, lets both halves advance and, once playEnding has set push_, moves the seam. The push
 * waits while a shake, a commander's banner or the bombing is going on, and its end also stops the
 * frame updates.
 */
#include "client/Layer/Battle/Battlefield.h"

#include "client/Com/Routes/Toast.h"
#include "client/Effect/EffectManager.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/SkeletonPlayer.h"

namespace salient {
namespace {

constexpr float kMarchInSeconds = 1.5f;
constexpr float kMarchOffSeconds = 3;
constexpr float kMarchOffAfterBombing = 4.5f;

constexpr float kBombingDelay = 0.8f;
constexpr Vec2 kBombingPlace{0.25, 0.5};
constexpr int kBombingZ = 20000;
constexpr float kBombedSeconds = 1.2f;

constexpr float kPushDistance = 550;
constexpr int kWinnerZ = 2;

// For normal attacks, which carry no skill to name an effect.
std::string_view hitEffectOf(const BattleUnit& attacker) {
    if (attacker.isTank()) return "bomb_01";
    return attacker.isCannon() ? "bomb_02" : "gun_bomb";
}

}  // namespace

Battlefield::Battlefield(std::string_view leftScenery, std::string_view rightScenery)
    : halves_{emplace<BattleHalf>(Side::Left, leftScenery), emplace<BattleHalf>(Side::Right, rightScenery)},
      armies_([this](Place place) { return at(place) ? &at(place)->combat() : nullptr; }) {
    enableUpdate();
}

std::vector<BattleUnit*> Battlefield::units() const {
    std::vector<BattleUnit*> units = half(Side::Left).army();
    for (BattleUnit* unit : half(Side::Right).army()) units.push_back(unit);
    return units;
}

UnitList Battlefield::unitsAt(Side side, const std::vector<HitTarget>& targets) const {
    UnitList units;
    for (const HitTarget& target : targets) {
        if (BattleUnit* unit = at({side, target.pos})) units.emplace_back(unit);
    }
    return units;
}

std::vector<HitTarget> Battlefield::targetsOf(AttackMode pattern, Place from) const {
    return hitTargetsOf(FightAttackMode(armies_).getTargetsByAttackMode(pattern, from.slot, from.side));
}

// Units already stand on their slots here. Each is set back by half a screen and runs the same
// distance forward, so it ends where it was: on a screen 1000 wide, a left unit starts 500 points
// further left.
void Battlefield::marchIn() {
    for (BattleUnit* unit : units()) {
        if (unit->args().isTaopao) {
            unit->Landing();
            continue;
        }
        const float distance = forwardOf(unit->side()) * VisibleRect::size().width / 2;
        unit->setX(unit->x() - distance);
        unit->dash(distance, kMarchInSeconds);
    }
    // dash hides the panels, so they are shown again only after the run, which ends at 1.5 of the
    // 1.9 seconds.
    delay(kReadySeconds, [this] {
        for (BattleUnit* unit : units()) {
            unit->ShowUI();
            unit->showLampstand();
        }
    });
}

void Battlefield::startAdvance() {
    for (BattleHalf* each : halves_) each->scrolling().ActionMove();
    for (BattleUnit* unit : units()) unit->Run();
}

void Battlefield::stopScrolling() {
    for (BattleHalf* each : halves_) each->scrolling().ActionStop();
}

void Battlefield::clearArmyBeatState() {
    for (BattleUnit* unit : units()) unit->combat().beatState = 0;
}

void Battlefield::castSkill(BattleUnit& caster, Side struck, std::vector<HitTarget> targets,
                            std::function<void()> done) {
    BattleHalf& ground = half(struck);
    AttackArgs attack{.target = std::move(targets),
                      .callback = std::move(done),
                      .effectlayer = this,
                      .fullScreenLayer = &ground,
                      .fullScreenSide = struck};
    for (const HitTarget& target : attack.target) {
        // Slot positions are in the struck half's own space, but the effect layer is this node, so
        // they go through world space. An empty slot has a position too.
        attack.targetPos.push_back(toLocal(ground.toWorld(ground.GetArmyPos(target.pos))));
    }
    caster.UseSkill(std::move(attack));
}

// With a hitCount of 3, index 1 or 2 stops the target's walk and index 3 sets its whole side
// walking. A projectile does so at every hit. The push itself follows in either case.
void Battlefield::beatBack(BattleUnit& target, const HitRecord& hit) {
    if (hit.isProjectile || hit.hitIndex >= hit.hitCount) {
        for (BattleUnit* unit : half(target.side()).army()) unit->setCatchingUp(true);
    } else {
        target.setCatchingUp(false);
    }
    target.beatBack(hit.hitCount);
}

void Battlefield::showHitEffect(const BattleUnit* attacker, const HitRecord& hit, Place place) {
    BattleHalf& ground = half(place.side);
    if (!attacker) {
        // Without an attacker, only hits on the left half burst here, and the hit must carry a
        // skill, as its effect is read without a check.
        if (place.side == Side::Left)
            ground.PlayDamageEffect(place.slot, hit.skill->hitEffect, hit.skill->shake, false);
    } else if (!hit.isReleaseEffect) {
        // The skill's effect goes before the weapon's own. Healing never shakes the ground, and
        // only the plain gunfire of soldiers asks for mirroring.
        ground.PlayDamageEffect(place.slot, hit.skill ? hit.skill->hitEffect : hitEffectOf(*attacker),
                                attacker->s().shake && !hit.isHeal(), !hit.skill && attacker->isSoldier());
    }
}

void Battlefield::showUserAndTarget(const UnitList& users, const UnitList& targets) {
    for (const auto& unit : users) unit->showSelectCricleByType(SelectCircle::Acting);
    for (const auto& unit : targets) unit->showSelectCricleByType(SelectCircle::Target);
}

void Battlefield::hideUserAndTarget() {
    for (BattleUnit* unit : units()) unit->hideSelectCricle();
}

void Battlefield::spotlight(const UnitList& units) {
    for (BattleHalf* each : halves_) each->dim(BattleHalf::Dim::OverUnits);
    for (const auto& unit : units) unit->setLifted(true);
}

void Battlefield::endSpotlight(const UnitList& units) {
    for (BattleHalf* each : halves_) each->undim();
    for (const auto& unit : units) {
        // A unit may have been removed since the spotlight began, which leaves its entry empty.
        if (unit) unit->setLifted(false);
    }
}

void Battlefield::setTimeScale(float scale) {
    for (BattleHalf* each : halves_) {
        each->scrolling().setTimeScale(scale);
        // Dismissed units too: one that falls during slow motion must not stay slow.
        for (Node* child : each->children()) {
            auto* unit = dynamic_cast<BattleUnit*>(child);
            if (!unit) continue;
            unit->setTimeScale(scale);
            // Followers are given the scale one by one, beside the unit they belong to.
            for (Follower* follower : unit->followTable()) follower->setTimeScale(scale);
        }
    }
}

// Setting push_ arms the push, which onUpdate carries out from the next frame on. Normally
// closeOut runs before this returns. At the round limit it waits for the bombs, and the winners
// leave only after 4.5 seconds.
void Battlefield::playEnding(Side winner, bool byRoundLimit, float pushStep, std::function<void()> closeOut) {
    push_ = {winner, pushStep};
    delay(byRoundLimit ? kMarchOffAfterBombing : 0, [this, winner] { marchOff(winner); });
    byRoundLimit ? reachRoundAnimation(opposite(winner), std::move(closeOut)) : closeOut();
}

void Battlefield::reachRoundAnimation(Side falling, std::function<void()> callback) {
    // Set now and not when the bombs drop, or the push that playEnding has just armed would begin
    // during the delay.
    isBombing_ = true;
    Routes::showToast("回合数耗尽，敌军援军来袭，惨败！");
    delay(kBombingDelay, [this, falling, callback = std::move(callback)] { dropBombs(falling, callback); });
}

void Battlefield::dropBombs(Side falling, std::function<void()> callback) {
    auto* bombers = half(falling).add(std::make_unique<SkeletonPlayer>("res/efx/hongzha.json"), kBombingZ);
    bombers->setPosition(VisibleRect::size().at(kBombingPlace));
    bombers->setScaleX(-forwardOf(falling));
    bombers->addEventHandler("die", [this, falling, callback = std::move(callback)] {
        for (BattleUnit* unit : half(falling).army()) unit->Dead(true, true);
        // The push is held back for another 1.2 seconds after the fall, so that the losers are
        // seen going down before their half slides away.
        delay(kBombedSeconds, [this, falling] {
            for (BattleUnit* unit : half(falling).army()) unit->setVisible(false);
            isBombing_ = false;
        });
        callback();
    });
    bombers->playAndRemove("animation");
}

void Battlefield::marchOff(Side winner) {
    for (BattleUnit* unit : units()) unit->stopAllBuffAnimation();
    for (BattleUnit* unit : half(winner).army()) {
        unit->hideSelectCricle();
        unit->dash(forwardOf(winner) * VisibleRect::size().width, kMarchOffSeconds);
    }
}

// A dead unit is dismissed before onFallen hears of it, so the listener finds the army without it.
// The emptied slot is also what keeps the call from being repeated in the next frame.
void Battlefield::onUpdate(float seconds) {
    for (BattleHalf* each : halves_) {
        for (Slot slot : kSlots) {
            BattleUnit* unit = each->at(slot);
            if (!unit || !(unit->isDead() || unit->combat().isRecordDead)) continue;
            each->dismiss(*unit);
            if (onFallen) onFallen(*unit);
        }
        each->advance(seconds);
    }
    if (push_) push();
}

void Battlefield::push() {
    BattleHalf& winner = half(push_->winner);
    BattleHalf& loser = half(opposite(push_->winner));
    // A shake would put the losing half back where it was.
    if (EffectManager::isShaking(&loser) || isInCommanderFeature || isBombing_) return;
    // A distance of 0 means the push has not begun, so this runs once, provided the step is above
    // 0. The winning half is raised to cover the other.
    if (push_->distance == 0) {
        for (BattleHalf* each : halves_) each->undim();
        winner.setZ(kWinnerZ);
    }
    // The winner's outline takes the total distance, the loser's position just this frame's step,
    // so seam and half move together. A step of 10 points reaches 550 after 55 frames.
    push_->distance += push_->step;
    winner.widen(push_->distance);
    loser.setX(loser.x() + forwardOf(push_->winner) * push_->step);
    // From here on the dead are no longer dismissed, nor does either half advance.
    if (push_->distance >= kPushDistance) disableUpdate();
}

}  // namespace salient
