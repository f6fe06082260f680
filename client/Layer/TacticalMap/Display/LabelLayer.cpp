/*
 * Shows two banners by different means. The turn banner is created once, kept transparent and
 * faded in and out for each turn. The mission banner is created after a delay, plays once and is
 * then removed together with its words, whose fading is driven by cues from its animation.
 */
#include "client/Layer/TacticalMap/Display/LabelLayer.h"

#include "client/Widget/Factories.h"
#include "client/Widget/SkeletonPlayer.h"

namespace salient {
namespace {

constexpr Vec2 kTurnBannerDrop{0, -100};
constexpr float kTurnFadeSeconds = 0.5f;

constexpr float kMissionDelay = 1;
constexpr Vec2 kStageNamePlace{0, -28};
constexpr float kStageNameSize = 26;
constexpr Vec2 kGoalPlace{0, -53};
constexpr float kGoalSize = 18;
constexpr float kNameInSeconds = 0.2f;
constexpr float kNameOutSeconds = 0.7f;

}  // namespace

LabelLayer::LabelLayer(std::string stageName, std::string goal)
    : turnBanner_(emplace<engine::Skeleton>("res/ui_animation/action.json")) {
    turnBanner_->setPosition(VisibleRect::top() + kTurnBannerDrop);
    turnBanner_->setOpacity(0);
    delay(kMissionDelay,
          [this, stageName = std::move(stageName), goal = std::move(goal)] { showMissionStart(stageName, goal); });
}

void LabelLayer::showTurn() {
    // Played at once and again when the fade-in ends, so that the motion runs from its beginning
    // while the banner is fully visible.
    const auto play = [this] { turnBanner_->setAnimation("action"); };
    play();
    turnBanner_->stopAllActions();
    turnBanner_->run(act::sequence({act::fadeIn(kTurnFadeSeconds), act::call(play), act::fadeOut(kTurnFadeSeconds)}));
}

void LabelLayer::showMissionStart(const std::string& stageName, const std::string& goal) {
    auto* banner = emplace<SkeletonPlayer>("res/ui_animation/mission_start.json");
    banner->setName("missionStart");
    banner->setPosition(VisibleRect::center());

    auto* words = banner->emplace<Node>();
    // Lets one fade on this node carry both lines of text.
    words->setCascadeOpacity(true);
    words->setOpacity(0);
    for (const Label::Desc& line : {Label::Desc{.text = stageName, .fontSize = kStageNameSize, .pos = kStageNamePlace},
                                    Label::Desc{.text = goal, .fontSize = kGoalSize, .pos = kGoalPlace}}) {
        words->add(Label::create(line))->setOutline(COLOR_INK, 2);
    }
    // Registered before playback starts, so that no cue is missed. The words hide on their own
    // cues, ahead of the banner's removal.
    banner->addEventHandler("effect", [words](const std::string& cue) {
        if (cue == "show") words->run(act::fadeIn(kNameInSeconds));
        if (cue == "hide01") words->run(act::fadeOut(kNameOutSeconds));
        if (cue == "hide00") words->setVisible(false);
    });
    banner->playAndRemove("effect1");
}

}  // namespace salient
