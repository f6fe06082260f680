#include "client/Widget/Bar/FightStarUI.h"

#include <utility>

#include "engine/Skeleton/Skeleton.h"

namespace salient {

FightStarUI::FightStarUI() : animation_(emplace<engine::Skeleton>("res/ui_animation/star_hollow.json")) {}

void FightStarUI::show(int count) {
    // The tactical map asks at every judgment, and a star should break only once.
    if (std::exchange(curStar_, count) == count) return;
    if (count < FightStarCheck::kMaxStars) animation_->setAnimation(std::to_string(count));
}

}  // namespace salient
