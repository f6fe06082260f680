/*
 * Moves a unit around its slot on a battle grid. setHome records where it belongs, and goHome or
 * slideHome brings it there. Knock-back is kept as a distance in backDis_: beatBack adds to it,
 * and catchUp pays it off frame by frame while catching up is switched on.
 */
#include "client/Layer/Battle/BattleUnit.h"

#include <algorithm>

namespace salient {
namespace {

constexpr double kBattleScale = 0.68;
constexpr int kGridZ = 1000;
// Enough to pass the dimming at 1050: a unit with serial 1 rises from 1001 to 1051.
constexpr int kLiftZ = 50;
constexpr float kSlideSeconds = 0.15f;

constexpr float kMaxBackDistance = 50;
constexpr float kBeatBackDelay = 0.1f;
constexpr float kBeatBackSeconds = 0.15f;
constexpr float kCatchUpSpeed = 42;  ///< In points a second.

// Seconds from one column of a normal attack to the next.
constexpr float kInfantryBatchInterval = 0.9f;
constexpr float kGunBatchInterval = 0.3f;

RoleArgs atBattleScale(RoleArgs args) {
    args.extraFightScale = kBattleScale;
    return args;
}

}  // namespace

BattleUnit::BattleUnit(const RoleArgs& args, Side side) : Role(atBattleScale(args)), place_{side} {
    combat().side = side;
    setFlipX(side == Side::Right);
    HideUI();
}

void BattleUnit::setHome(Slot slot, Vec2 position) {
    place_.slot = slot;
    home_ = position;
    setName(recordFlag(place_));
}

void BattleUnit::goHome() {
    setPosition(home_);
    setZ(originZ());
}

void BattleUnit::slideHome() {
    // The closing goHome also sets the drawing order, which keeps its old value during the slide.
    run(act::sequence({act::moveTo(kSlideSeconds, home_), act::call([this] { goHome(); })}));
}

int BattleUnit::originZ() const {
    return kGridZ + serialOf(slot());
}

void BattleUnit::setLifted(bool lifted) {
    setZ(originZ() + (lifted ? kLiftZ : 0));
}

// An attack of 4 hits pushes 12.5 points a hit, one of a single hit all 50. The total never
// exceeds kMaxBackDistance; a unit already that far back stays put. backDis_ grows at once, before
// the delayed move has run.
void BattleUnit::beatBack(int hits) {
    const float share = 1.0f / static_cast<float>(std::max(hits, 1));
    const float step = std::min(kMaxBackDistance * share, kMaxBackDistance - backDis_);
    if (step <= 0) return;
    backDis_ += step;
    run(act::sequence(
        {act::delay(kBeatBackDelay), act::moveBy(kBeatBackSeconds * share, {-forwardOf(side()) * step, 0})}));
}

void BattleUnit::catchUp(float seconds) {
    if (!beingCatchUp_) return;
    // Limited to what is left, so the unit cannot walk past its slot; the full 50 points take
    // about 1.2 seconds.
    const float step = std::min(kCatchUpSpeed * seconds, backDis_);
    backDis_ -= step;
    setX(x() + forwardOf(side()) * step);
}

// Three columns of infantry fire start at 0, 0.9 and 1.8 seconds. Only the last shot carries done,
// so without targets it never runs and the caller has to act on the false result.
bool BattleUnit::fire(const std::vector<HitTarget>& targets, std::function<void()> done) {
    const auto batches = batchesByColumn(targets);
    const int count = static_cast<int>(batches.size());
    const float interval = isSoldier() ? kInfantryBatchInterval : kGunBatchInterval;
    for (int index = 0; index < count; ++index) {
        AttackArgs shot{.target = batches[index], .curTargetsBatch = index + 1, .allTargetsBatch = count};
        if (index + 1 == count) shot.callback = done;
        later(static_cast<float>(index) * interval, [this, shot = std::move(shot)] { Shoot(shot); });
    }
    return count > 0;
}

void BattleUnit::dash(float distance, float seconds) {
    HideUI();
    FastRun();
    run(act::sequence({act::moveBy(seconds, {distance, 0}), act::call([this] { Stand(); })}));
}

}  // namespace salient
