/*
 * Puts a host's marks on a unit and takes them away again. The lampstand, the foresight mark, the
 * selection circle and the converge mark are made on first use through place and then reused,
 * while the damage figure is made anew for each rate. A show method looks at its stored Ref to
 * decide whether to build a mark, so showing one again after its removal relies on that Ref having
 * become empty.
 */
#include "client/Roles/RoleMarks.h"

#include <cmath>

#include "client/Effect/EffectSkeleton.h"
#include "engine/Render/Sprite.h"

namespace salient {
namespace {

using engine::Skeleton;

constexpr std::string_view kSelectionSkeleton = "res/ui_animation/xuanze.json";
constexpr Vec2 kSelectionPosition{0, 90};
constexpr Vec2 kDamageRatePosition{0, 35};
constexpr Vec2 kConvergeMarkPosition{0, 15};
constexpr Vec2 kConvergeLockPosition{0, 55};
constexpr Vec2 kEscapeMarkPosition{0, 20};
constexpr Vec2 kImpactPosition{30, 0};

constexpr int kLampstandZ = -2;
constexpr int kBehindZ = -1;
constexpr int kInFrontZ = 10;
constexpr int kDamageRateZ = 11;
constexpr int kImpactGlobalZ = 1000;

constexpr float kTankMarkScale = 1.5f;
constexpr float kMarkFadeSeconds = 0.2f;
constexpr float kFadedMarkScale = 3;

}  // namespace

// A mark that was never made is simply skipped, so hosts may hide without having shown.
void RoleMarks::hide(const Ref<Node>& mark) {
    if (mark) mark->setVisible(false);
}

void RoleMarks::remove(const Mark& mark) {
    if (mark) mark->removeFromParent();
}

Skeleton* RoleMarks::place(std::unique_ptr<Skeleton> mark, Vec2 position, int z, int tag) {
    mark->setPosition(position);
    return unit_.add(std::move(mark), z, tag);
}

// Stage and position count only when the mark is made; later calls just make it visible again.
void RoleMarks::showLampstand(int jieDuan, Vec2 position) {
    if (!lampstand_) {
        lampstand_ =
            place(std::make_unique<Skeleton>("res/ui_animation/jieji.json"), position, kLampstandZ, kLampstandTag);
        // A monster may have no stage.
        lampstand_->setAnimation(std::to_string(std::max(jieDuan, 1)), true);
    }
    lampstand_->setVisible(true);
}

void RoleMarks::showForesight(std::optional<double> rate) {
    if (!foresight_) {
        foresight_ =
            place(std::make_unique<Skeleton>(kSelectionSkeleton), kSelectionPosition, kInFrontZ, kForesightTag);
        foresight_->setAnimation("xuanze02", true);
    }
    foresight_->setVisible(true);
    // Without a rate the figure of an earlier call is hidden, so that it does not stand beside the
    // new foresight.
    rate ? showDamageRate(*rate) : hideDamageRate();
}

void RoleMarks::hideForesight() {
    hide(foresight_);
    hideDamageRate();
}

void RoleMarks::showDamageRate(double rate) {
    if (damageRate_) damageRate_->removeFromParent();
    // The rate in percent names the picture: 1.5 loads zhandou/150.png. Rounding matters, since
    // 1.15 * 100 falls just short of 115 in floating point and would be cut to 114.
    auto figure = std::make_unique<engine::Sprite>(fmt::format("zhandou/{}.png", std::lround(rate * 100)));
    // A unit that faces left mirrors its children; flipping the figure keeps it readable.
    figure->setFlippedX(unit_.scaleX() < 0);
    figure->setPosition(kDamageRatePosition);
    damageRate_ = unit_.add(std::move(figure), kDamageRateZ, kDamageRateTag);
}

void RoleMarks::showSelectCircle(std::optional<SelectCircle> kind) {
    if (!selectCircle_) {
        selectCircle_ =
            place(std::make_unique<Skeleton>(kSelectionSkeleton), kSelectionPosition, kInFrontZ, kSelectCircleTag);
        // A new circle has no animation yet, so it needs a default. An existing one called without
        // a kind keeps the look it had.
        kind = kind.value_or(SelectCircle::Selected);
    }
    if (kind) selectCircle_->setAnimation(fmt::format("xuanze0{}", static_cast<int>(*kind)), true);
    selectCircle_->setVisible(true);
}

Skeleton& RoleMarks::freshConvergeMark(bool isTank) {
    if (!convergeMark_) {
        convergeMark_ = place(std::make_unique<Skeleton>("res/effects/zhunxin2.json", isTank ? kTankMarkScale : 1),
                              kConvergeMarkPosition, kBehindZ);
    }
    // Undoes an earlier fade, which ends at three times the size and fully transparent. The
    // actions stop first, or a fade still running would overwrite the values set here.
    convergeMark_->stopAllActions();
    convergeMark_->setScale(1);
    convergeMark_->setOpacity(255);
    return *convergeMark_;
}

void RoleMarks::showConvergeMark(bool isTank) {
    // The flag keeps repeated calls from restarting the animation.
    if (!std::exchange(isShowConvergeMark_, true)) freshConvergeMark(isTank).setAnimation("aim", true);
}

void RoleMarks::fadeConvergeMark() {
    // The flag is cleared even if there is no mark to fade. After the fade the node stays in
    // place, unseen, until freshConvergeMark restores it.
    if (!std::exchange(isShowConvergeMark_, false) || !convergeMark_) return;
    convergeMark_->run(act::spawn({act::scaleTo(kMarkFadeSeconds, kFadedMarkScale), act::fadeOut(kMarkFadeSeconds)}));
}

void RoleMarks::showConvergeSelectedMark(bool isTank) {
    // Leaves isShowConvergeMark_ as it is, so this call alone does not make a later fade run.
    freshConvergeMark(isTank).setAnimation("aim2");
}

void RoleMarks::showConvergeLock() {
    if (!convergeLock_) {
        convergeLock_ =
            place(std::make_unique<Skeleton>("res/ui_animation/jihuolock.json"), kConvergeLockPosition, kInFrontZ);
    }
    convergeLock_->setAnimation("jihuolock", true);
}

void RoleMarks::showEscapeMark() {
    if (escapeMark_) return;
    auto mark = std::make_unique<EffectSkeleton>("taopao");
    mark->play({}, true);
    escapeMark_ = place(std::move(mark), kEscapeMarkPosition, kBehindZ);
}

void RoleMarks::showJiQi() {
    if (jiqi_) return;
    auto effect = std::make_unique<EffectSkeleton>("jiqi");
    effect->playOnce();
    jiqi_ = place(std::move(effect), {}, kInFrontZ);
}

void RoleMarks::showImpact(std::string_view id) {
    // No Ref is kept, as the effect removes itself when done; impacts in quick succession can
    // overlap.
    Skeleton* effect = place(std::make_unique<EffectSkeleton>(id), kImpactPosition, kInFrontZ);
    effect->setGlobalZ(kImpactGlobalZ);
    effect->playAndRemove(id);
}

}  // namespace salient
