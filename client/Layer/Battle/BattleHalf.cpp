/*
 * Draws one side of a split screen and keeps the units on it. A stencil polygon clips scenery,
 * units, effects and shade to a slanted edge. Units stay children of the half as long as they are
 * drawn; army_ and dismissed_ only tell those that hold a slot from those being carried off. Slots
 * change through enlist, reassign and dismiss, and advance has to run every frame for dismissed
 * units to drift away and be removed.
 */
#include "client/Layer/Battle/BattleHalf.h"

#include <fmt/format.h>

#include <cmath>

#include "client/Effect/EffectManager.h"
#include "client/Effect/EffectSkeleton.h"
#include "client/Widget/Geometry.h"
#include "engine/Render/ColorLayer.h"

namespace salient {
namespace {

constexpr float kWidthShare = 0.49f;
/// How far the seam leans to either side of the half's edge.
constexpr float kSeamLean = 30;

// The grid, in fractions of the half: the slot s1, and the steps to the next column and row.
constexpr Vec2 kFirstSlotOnLeft{0.80, 0.65};
constexpr Vec2 kFirstSlotOnRight{0.32, 0.65};
constexpr float kColumnStep = 0.29f;
constexpr Vec2 kRowStep{-0.03, -0.2};
constexpr Vec2 kStandOffset{0, -20};

// Speeds in widths of the half a second.
constexpr float kSkySpeed = 1.0f / 12;
constexpr float kGroundSpeed = 1.0f / 3;
constexpr float kForegroundSpeed = 1.0f / 2;
/// In widths of the half: where a dismissed unit is well out of sight.
constexpr float kFarAway = 1.5f;

constexpr int kHitEffectZ = 1100;
constexpr float kHitShakeSeconds = 0.2f;
constexpr float kHitShakeStrength = 2;

constexpr int kDimOpacity = 200;
constexpr float kDimSeconds = 0.2f;
constexpr float kUndimSeconds = 0.1f;

// Strip 3 is the slowest and strip 1 the fastest, which gives depth: in a half 600 points wide
// they pass at 50, 200 and 300 points a second.
std::unique_ptr<ScrollingBackground> backgroundOf(std::string_view scenery, Side side, Size area) {
    const auto strip = [&](int number, float speed) {
        return ScrollingBackground::Item{fmt::format("res/fight_bg/{}_0{}.png", scenery, number), area.width * speed};
    };
    return std::make_unique<ScrollingBackground>(
        std::vector{strip(3, kSkySpeed), strip(2, kGroundSpeed), strip(1, kForegroundSpeed)},
        Size{area.width + kSeamLean, area.height},
        side == Side::Left ? ScrollingBackground::Direction::Left : ScrollingBackground::Direction::Right);
}

}  // namespace

BattleHalf::BattleHalf(Side side, std::string_view scenery)
    : side_(side),
      area_{VisibleRect::size().width * kWidthShare, VisibleRect::size().height},
      outline_(setStencil(std::make_unique<engine::DrawNode>())),
      scrolling_(add(backgroundOf(scenery, side, area_))) {
    // The right half ends at the screen's right edge with its extra lean included. On a screen
    // 1000 wide it starts at 480, so its seam runs from 480 at the bottom to 540 at the top,
    // beside the left one from 460 to 520, with a gap of 20 between them.
    setPosition(side == Side::Left ? VisibleRect::leftBottom()
                                   : VisibleRect::rightBottom() - Vec2{area_.width + kSeamLean, 0});
    widen(0);
}

// The outline is drawn anew each time, so distance is the total since the resting seam and not a
// further step; 0 restores the rest.
void BattleHalf::widen(float distance) {
    const auto [width, height] = area_;
    outline_->clear();
    if (side_ == Side::Left) {
        const float seam = width + distance;
        outline_->addPolygon({{0, 0}, {seam - kSeamLean, 0}, {seam + kSeamLean, height}, {0, height}});
    } else {
        const float edge = width + kSeamLean;
        outline_->addPolygon({{-distance, 0}, {edge, 0}, {edge, height}, {2 * kSeamLean - distance, height}});
    }
}

// Columns count back from the seam, so their step changes sign with the side, while the row step
// is shared. The second column of the first row lies at 0.80 - 0.29 = 0.51 of the width on the
// left and at 0.32 + 0.29 = 0.61 on the right.
Vec2 BattleHalf::GetArmyPos(Slot slot) const {
    const Vec2 columnStep{-forwardOf(side_) * kColumnStep, 0};
    return area_.at((side_ == Side::Left ? kFirstSlotOnLeft : kFirstSlotOnRight) +
                    columnStep * static_cast<float>(columnOf(slot) - 1) +
                    kRowStep * static_cast<float>(rowOf(slot) - 1));
}

BattleUnit& BattleHalf::enlist(const RoleArgs& args, Slot slot) {
    auto* unit = emplace<BattleUnit>(args, side_);
    seat(unit, slot);
    unit->goHome();
    return *unit;
}

// A null unit empties the slot.
void BattleHalf::seat(BattleUnit* unit, Slot slot) {
    army_[slot] = unit;
    if (unit) unit->setHome(slot, GetArmyPos(slot) + kStandOffset);
}

std::vector<BattleUnit*> BattleHalf::army() const {
    std::vector<BattleUnit*> units;
    for (const Ref<BattleUnit>& unit : army_) {
        if (unit) units.push_back(unit.get());
    }
    return units;
}

double BattleHalf::totalHP() const {
    double total = 0;
    for (const BattleUnit* unit : army()) total += unit->getHP();
    return total;
}

// The other unit must be seated first, while unit.slot() still gives the old slot and at(slot)
// still gives the other unit. If the new slot was empty, the old one becomes empty.
void BattleHalf::reassign(BattleUnit& unit, Slot slot) {
    seat(at(slot), unit.slot());
    seat(&unit, slot);
}

// Only the slot is cleared. The unit remains a child of the half, so it is still drawn, but army()
// and totalHP() no longer count it.
void BattleHalf::dismiss(BattleUnit& unit) {
    army_[unit.slot()] = nullptr;
    dismissed_.emplace_back(&unit);
}

void BattleHalf::advance(float seconds) {
    // The same speed as the ground strip, so that what lies on the ground seems fixed to it; the
    // sign carries it away from the seam.
    const float drift = -forwardOf(side_) * area_.width * kGroundSpeed * seconds;
    for (const Ref<BattleUnit>& unit : army_) {
        if (!unit) continue;
        if (unit->isSoldier()) unit->driftStains(drift);
        unit->catchUp(seconds);
    }
    for (const Ref<BattleUnit>& unit : dismissed_) {
        unit->setX(unit->x() + drift);
        if (std::abs(unit->x()) >= kFarAway * area_.width) unit->removeFromParent();
    }
    // Drops the entries whose units were just removed, after the loop, since erasing inside it
    // would upset the iteration.
    std::erase(dismissed_, Ref<BattleUnit>{});
}

void BattleHalf::PlayDamageEffect(Slot slot, std::string_view effect, bool shake, bool mirrored) {
    if (effect.empty()) return;
    auto* skeleton = add(std::make_unique<EffectSkeleton>(effect), kHitEffectZ);
    skeleton->setPosition(GetArmyPos(slot));
    if (mirrored && side_ == Side::Left) skeleton->setScaleX(-1);
    skeleton->playOnce();
    if (shake) EffectManager::Shake(this, kHitShakeSeconds, kHitShakeStrength);
}

void BattleHalf::dim(Dim depth) {
    // Without this, a second dimming would lie on top of the first and darken the half twice.
    if (shade_) shade_->removeFromParent();
    shade_ = add(std::make_unique<engine::ColorLayer>(Color::Black.withAlpha(0)), static_cast<int>(depth));
    shade_->run(act::fadeTo(kDimSeconds, kDimOpacity));
}

void BattleHalf::undim() {
    if (!shade_) return;
    // A fade-in that is still running would work against the fade-out.
    shade_->stopAllActions();
    shade_->run(act::sequence({act::fadeOut(kUndimSeconds), act::removeSelf()}));
}

}  // namespace salient
