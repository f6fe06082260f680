#include "client/Global/ShowPowerChange.h"

#include <cmath>

#include "engine/Render/Sprite.h"
#include "engine/Text/BitmapLabel.h"

namespace salient {
namespace {

constexpr int kTag = 15987;
constexpr int kZ = 10000;

/// The popup stands in the middle of the screen, and shows so far below it: the middle is for what the screen
/// announces.
constexpr float kDrop = -112;
constexpr Size kFrameSize{200, 35};
constexpr float kWordScale = 0.7f;
constexpr Vec2 kWordPosition{-90, kDrop};
constexpr float kNumberScale = 0.64f;  ///< Keeps the digits inside the frame's trim.
constexpr Vec2 kNumberPosition{88, kDrop};
constexpr Vec2 kChangePosition{88, kDrop + 30};

constexpr float kStepSeconds = 0.03f;
constexpr float kShowSeconds = 2;
/// Each step covers a quarter of what is left, until no more than this is.
constexpr int kLastStep = 10;

}  // namespace

void ShowPowerChange::show(int power, int change) {
    Scene* scene = Director::get().runningScene();
    if (!scene) return;
    scene->removeChild(kTag);
    auto* popup = scene->add(std::make_unique<ShowPowerChange>(power, change), kZ, kTag);
    popup->setPosition(Director::get().visibleRect().center());
    popup->Play();
}

ShowPowerChange::ShowPowerChange(int power, int change) : powerEnd_(power + change), shown_(change > 0 ? 0 : power) {
    emplace<engine::NineSlice>("frame/zhuangbeilan.png", kFrameSize)->setY(kDrop);
    auto* word = emplace<engine::Sprite>("wenzi/zhandouli.png");
    word->setScale(kWordScale);
    word->setAnchor(Anchor::Left);
    word->setPosition(kWordPosition);

    const auto addNumber = [&](std::string text, Vec2 position) {
        const char* font = change > 0 ? "res/ncsui/res/fnt/fnt_number5.fnt" : "res/ncsui/res/fnt/fnt_number2.fnt";
        // The holder is what is scaled, so that the bounce ends at the label's own size.
        Node* holder = emplace<Node>();
        holder->setPosition(position);
        holder->setScale(kNumberScale);
        auto* label = holder->emplace<engine::BitmapLabel>(std::move(text), font);
        label->setAnchor(Anchor::Right);
        return label;
    };
    powerLabel_ = addNumber(std::to_string(shown_), kNumberPosition);
    addNumber(fmt::format("{}{}", change > 0 ? "+" : "", change), kChangePosition);
}

void ShowPowerChange::Play() {
    stopAllActions();
    delay(0, [this] { step(); });
    delay(kShowSeconds + (shown_ == powerEnd_ ? 0 : kStepSeconds), [this] { removeFromParent(); });
}

void ShowPowerChange::step() {
    const int rest = powerEnd_ - shown_;
    if (rest == 0) return bounce();
    shown_ += std::abs(rest) > kLastStep ? static_cast<int>(std::ceil(rest / 4.0)) : rest;
    powerLabel_->setText(std::to_string(shown_));
    delay(kStepSeconds, [this] { step(); });
}

void ShowPowerChange::bounce() {
    powerLabel_->setPosition(powerLabel_->bounds().center());
    powerLabel_->setAnchor(Anchor::Center);
    powerLabel_->run(act::sequence({act::scaleTo(0.1f, 1.4f), act::scaleTo(0.07f, 0.8f), act::scaleTo(0.07f, 1.1f),
                                    act::scaleTo(0.07f, 0.9f), act::scaleTo(0.07f, 1)}));
}

}  // namespace salient
