/*
 * Turns a star standing into skeleton attachments and one animation, chosen by comparing the new
 * standing with the last one shown.
 */
#include "client/Widget/Bar/FightStarUI.h"

#include <fmt/format.h>

#include <utility>

#include "engine/Skeleton/Skeleton.h"

namespace salient {

FightStarUI::FightStarUI() : animation_(emplace<engine::Skeleton>("res/ui_animation/star_hollow.json")) {}

void FightStarUI::show(StarStanding stars) {
    const StarStanding before = std::exchange(stars_, stars);
    for (int star = 1; star <= FightStarCheck::kMaxStars; ++star) {
        // Set before the early return below, as `won` can change while the sum stays the same: 1
        // won and 2 open may become 2 and 1.
        animation_->setAttachment(fmt::format("star{}", star), star > stars.won ? "open" : "");
    }
    // The tactical map asks at every judgment, and a star should break only once.
    const int left = stars.won + stars.open;
    const int leftBefore = before.won + before.open;
    if (left == leftBefore) return;
    if (left == FightStarCheck::kMaxStars) return animation_->clearAnimation();
    // A fall from 3 to 2 plays "2", a rise from 1 to 2 plays "lit2".
    animation_->setAnimation(fmt::format("{}{}", left > leftBefore ? "lit" : "", left));
}

}  // namespace salient
