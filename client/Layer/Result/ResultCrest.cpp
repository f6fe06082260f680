/*
 * Plays the banner of a result and carries the paper that other layers write on. It stays hidden
 * until one of the show methods unfolds it; when that animation ends, or when a caller cuts it
 * short, the matching loop takes over. Events within the animation set off the sparks.
 */
#include "client/Layer/Result/ResultCrest.h"

#include <algorithm>

#include "client/Widget/Geometry.h"
#include "engine/Particle/ParticleSystem.h"

namespace salient {
namespace {

constexpr Vec2 kPlace{480, 230};
constexpr Size kPaperSize{580, 290};
constexpr const char* kStarAnimations[] = {"0star", "1star", "2stars", "3stars"};

/// The sound with which each star lands, and where it does.
constexpr std::pair<std::string_view, Vec2> kStarLandings[] = {
    {"jiesuan_star01", {-80, 255}}, {"jiesuan_star02", {0, 255}}, {"jiesuan_star03", {80, 255}}};
constexpr float kSparkScale = 1.5f;

}  // namespace

ResultCrest::ResultCrest(bool isWin)
    : SkeletonPlayer(isWin ? "res/ui_animation/shenglijiesuan.json" : "res/ui_animation/shibaijiesuan.json"),
      paper_(emplace<Node>()) {
    UIScale::place(this, kPlace);
    setVisible(false);
    paper_->setSize(kPaperSize);
    // Half the size, 290 by 145, is taken off so that the middle of the sheet lies on the bone.
    // The skeleton must have that bone.
    paper_->setPosition(bonePosition("paper").value() - kPaperSize.center());

    addEventHandler("sound", [this](const std::string& sound) {
        for (const auto& [name, place] : kStarLandings) {
            if (name != sound) continue;
            auto* sparks = emplace<engine::ParticleSystem>("res/particle/star/star.plist");
            sparks->setPosition(place);
            sparks->setScale(kSparkScale);
            sparks->removeWhenDone();
        }
    });
}

void ResultCrest::showStars(int stars) {
    // 2 gives "2stars"; 0, 4 or a negative number gives "0star", so the index stays within the
    // array.
    unfold(kStarAnimations[stars > 0 && stars < std::ssize(kStarAnimations) ? stars : 0]);
}

void ResultCrest::showEnd() {
    unfold("jieshu");
}

void ResultCrest::unfold(std::string animation) {
    // Kept because the loop derives its name from it: "2stars" goes on as "loop_2stars".
    animation_ = std::move(animation);
    setVisible(true);
    Play(animation_, false, [this] { loop(); });
}

void ResultCrest::loop() {
    setTimeScale(1);
    // A second call finds the loop running and does not start it afresh.
    if (const std::string name = "loop_" + animation_; animation() != name) setAnimation(name, true);
}

}  // namespace salient
