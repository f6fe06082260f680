#include "client/Roles/SkillCDBar.h"

#include <fmt/format.h>

#include <algorithm>

namespace salient {
namespace {

constexpr int kPips = 5;
/// Keeps a fraction that is a whole number of pips from being cut to one less.
constexpr double kRoundingSlack = 1e-6;

std::string animationFor(int count) {
    return count < kPips ? fmt::format("ge_0{}", std::max(count, 0)) : "jinengge";
}

}  // namespace

SkillCDBar::SkillCDBar(int count) : Skeleton("res/ui_animation/jinengge.json") {
    updateByCD(count);
}

void SkillCDBar::updateByCD(int count) {
    setAnimation(animationFor(count), true);
}

void SkillCDBar::updateByPercent(double fraction) {
    addAnimation(animationFor(getIntPart(fraction * kPips + kRoundingSlack)), true);
}

}  // namespace salient
