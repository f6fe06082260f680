#include "client/Layer/TacticalMap/Display/LabelLayer.h"

#include "client/Widget/Factories.h"
#include "client/Widget/SkeletonPlayer.h"

namespace salient {
namespace {

constexpr Vec2 kTurnBannerDrop{0, -100};
constexpr float kTurnFadeSeconds = 0.5f;

constexpr float kMissionDelay = 1;
constexpr Vec2 kStageNamePlace{0, -34};
constexpr float kStageNameSize = 28;
constexpr float kNameInSeconds = 0.2f;
constexpr float kNameOutSeconds = 0.7f;

}  // namespace

LabelLayer::LabelLayer(std::string stageName) : turnBanner_(emplace<engine::Skeleton>("res/ui_animation/action.json")) {
    turnBanner_->setPosition(VisibleRect::top() + kTurnBannerDrop);
    turnBanner_->setOpacity(0);
    delay(kMissionDelay, [this, stageName = std::move(stageName)] { showMissionStart(stageName); });
}

void LabelLayer::showTurn() {
    const auto play = [this] { turnBanner_->setAnimation("action"); };
    play();
    turnBanner_->stopAllActions();
    turnBanner_->run(act::sequence({act::fadeIn(kTurnFadeSeconds), act::call(play), act::fadeOut(kTurnFadeSeconds)}));
}

void LabelLayer::showMissionStart(const std::string& stageName) {
    auto* banner = emplace<SkeletonPlayer>("res/ui_animation/mission_start.json");
    banner->setName("missionStart");
    banner->setPosition(VisibleRect::center());

    auto* name = banner->add(Label::create({.text = stageName, .fontSize = kStageNameSize, .pos = kStageNamePlace}));
    name->setOutline(COLOR_INK, 2);
    name->setOpacity(0);
    banner->addEventHandler("effect", [name](const std::string& cue) {
        if (cue == "show") name->run(act::fadeIn(kNameInSeconds));
        if (cue == "hide01") name->run(act::fadeOut(kNameOutSeconds));
        if (cue == "hide00") name->setVisible(false);
    });
    banner->playAndRemove("effect1");
}

}  // namespace salient
