/*
 * Shows a card's figure, frame, troop icon and level, and plays an animation for its star before
 * settling on a plain star bar. Each call of show reads the card by its ID and replaces what the
 * last one put on the frame. The added nodes carry fixed tags, by which they are found and removed
 * again.
 */
#include "client/Layer/Legacy/Cards/SuccessPanel.h"

#include "client/Layer/Troop/TroopCards.h"
#include "client/Roles/Role.h"
#include "client/Widget/Bar/StarBar.h"
#include "client/Widget/Card/CardPictures.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "engine/Text/Label.h"
#include "engine/UI/Image.h"

namespace salient {
namespace {

constexpr int kFigureTag = 10;
constexpr int kStarsTag = 11;
constexpr int kStarUpTag = 12;
constexpr int kStarsZ = 1;
constexpr float kFigureScale = 0.8f;
constexpr Vec2 kFigurePlace{106, 58};
constexpr Vec2 kStarsPlace{106, 26};
constexpr float kPause = 0.5f;
constexpr float kQuarterTurnSeconds = 3;

}  // namespace

SuccessPanel::SuccessPanel() {
    setSize(add(csh::createNormal("res/ccsui/SuccessView.json"))->size());
    frame_ = find("img_bg");
    // A quarter turn in 3 seconds, repeated without end, so a full turn takes 12.
    find("sp")->run(act::forever(act::rotateBy(kQuarterTurnSeconds, 90)));
}

void SuccessPanel::show(Id soldierID) {
    const auto card = DataManager::getDataBySoldierID(soldierID);
    if (!card) return;
    // Without this a second show would lay a new figure over the old one.
    frame_->removeChild(kFigureTag);
    auto* figure = frame_->add(std::make_unique<Role>(RoleArgs::ofCard(card->serverData)), 0, kFigureTag);
    figure->setPosition(kFigurePlace);
    figure->setScale(kFigureScale);
    figure->Run();
    figure->HideUI();

    frame_->as<ui::Image>()->setImage(CardPictures::figureFrame(card->serverData.jieDuan));
    find<ui::Image>("img_icon")->setImage(CardPictures::occupationIcon(card->occupation()));
    find<engine::Label>("lab_txt")->setText(card->fusion().text("jieDuanName"));
    find<engine::Label>("lab_level")->setText("等级 " + TroopCards::levelOfCap(*card));
    playStars(card->serverData.star);
}

void SuccessPanel::playStars(int star) {
    // An earlier show may have left the star bar or, if it had not finished, the animation, so
    // both tags are cleared.
    frame_->removeChild(kStarsTag);
    frame_->removeChild(kStarUpTag);
    auto* animation = frame_->add(std::make_unique<SkeletonPlayer>("res/ui_animation/shengxing.json"), 0, kStarUpTag);
    animation->setPosition(kStarsPlace);
    animation->delay(kPause, [this, animation, star] {
        // The skeleton's animations are named by the star number: a card with star 3 plays "3",
        // once. When it ends, the star bar appears at the same place and the animation is removed.
        animation->Play(std::to_string(star), false, [this, animation, star] {
            auto* stars = frame_->add(std::make_unique<StarBar>(StarBar::Look::Large), kStarsZ, kStarsTag);
            stars->setPosition(kStarsPlace);
            stars->setStar(star);
            animation->removeFromParent();
        });
    });
}

}  // namespace salient
