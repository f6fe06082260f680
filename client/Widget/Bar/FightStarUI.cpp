#include "client/Widget/Bar/FightStarUI.h"

#include <fmt/format.h>

#include <utility>

#include "engine/Skeleton/Skeleton.h"

namespace salient {

FightStarUI::FightStarUI() : animation_(emplace<engine::Skeleton>("res/ui_animation/star_hollow.json")) {}

void FightStarUI::show(int count) {
    // The tactical map asks at every judgment, and a star should break only once.
    const int before = std::exchange(curStar_, count);
    if (before == count) return;
    if (count == FightStarCheck::kMaxStars) return animation_->clearAnimation();
    animation_->setAnimation(fmt::format("{}{}", count > before ? "lit" : "", count));
}

}  // namespace salient
