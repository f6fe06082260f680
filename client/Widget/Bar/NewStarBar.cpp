/*
 * Maps a star level to the name of a looping animation and plays it.
 */
#include "client/Widget/Bar/NewStarBar.h"

#include <fmt/format.h>

#include <algorithm>

namespace salient {
namespace {

constexpr int kMostStars = 7;

}  // namespace

NewStarBar::NewStarBar(Family family, bool large)
    : Skeleton(large ? "res/ui_animation/star_level.json" : "res/ui_animation/star_level_sm.json"), family_(family) {}

void NewStarBar::updateStar(int star) {
    if (star == 0) return;
    star = std::clamp(star, 1, kMostStars);
    const std::string shine =
        family_ == Family::Small ? fmt::format("star_sm{}", star) : fmt::format("star{}_lg", star);
    // Setting the running animation again would restart it, so a repeated level is left alone.
    // Level 9 is cut to 7 and plays "star_sm7" or "star7_lg".
    if (animation() != shine) setAnimation(shine, true);
}

}  // namespace salient
