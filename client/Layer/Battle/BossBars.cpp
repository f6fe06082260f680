/*
 * Shows a boss's health as a stack of coloured bars. The constructor splits the full health evenly
 * among them, refresh works out how much is lost, and onUpdate lets the bars run towards that
 * value. Both are counted in per cent of one bar, so 250 means two and a half bars. refresh has to
 * be called after each change of health.
 */
#include "client/Layer/Battle/BossBars.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "client/Widget/Loops.h"
#include "engine/Render/Sprite.h"

namespace salient {
namespace {

constexpr Size kBarSize{319, 17};
constexpr Vec2 kBarCorner{0.98, 0.15};
constexpr int kBarColours = 5;
constexpr double kFullBar = 100;
constexpr double kDrainPerSecond = 500;

constexpr Vec2 kMarkPosition{0, 8};
constexpr int kMarkZ = 4;
constexpr float kMarkFadeSeconds = 0.35f;

std::string barImage(int index) {
    // The colours repeat after five bars: indexes 0 and 5 share the image without a number, and
    // index 1 takes number 2.
    const int colour = index % kBarColours + 1;
    return fmt::format("fenpingzhandou/boss_xuetiao{}.png", colour == 1 ? "" : std::to_string(colour));
}

void markAsBoss(Node& unit) {
    auto* mark = unit.add(std::make_unique<engine::Sprite>("icon/boss.png"), kMarkZ);
    mark->setAnchor(Anchor::Bottom);  // clear of the bars
    mark->setPosition(kMarkPosition);
    mark->setFlippedX(true);
    mark->run(blinking(kMarkFadeSeconds));
}

}  // namespace

BossBars::BossBars(Node& frame, BattleUnit& boss, int bloodNumber)
    : boss_(&boss), number_(frame.find<engine::Label>("num")) {
    // At least 1, so that the clamp below has a valid range and no bar stands for less than one
    // point.
    const double maxhp = std::max(boss.combat().maxhp, 1.0);
    const int count = std::clamp(bloodNumber, 1, static_cast<int>(maxhp));
    // Rounded down, so 1000 points in 3 bars make 333 each, and the last bar is empty once 999 are
    // lost.
    hpPerBar_ = std::floor(maxhp / count);
    for (int index = 0; index < count; ++index) {
        // Falling order values put the first bar on top.
        auto* bar = add(std::make_unique<ui::LoadingBar>(barImage(index), kBarSize), count - index);
        bar->setFrom(ui::LoadingBar::From::Right);
        bar->setAnchor(Anchor::BottomRight);
        bar->setPosition(frame.size().at(kBarCorner));
        bars_.push_back(bar);
    }
    const std::string& title = boss.p().text("title");
    frame.find<engine::Label>("name")->setText(title.empty() ? boss.p().text("name") : title);
    markAsBoss(boss);
    refresh();
    enableUpdate();
}

void BossBars::refresh() {
    if (!boss_) return;
    lost_ = (boss_->combat().maxhp - boss_->getHP()) / hpPerBar_ * kFullBar;
    number_->setText(fmt::format("{:.0f}", boss_->getHP()));
}

void BossBars::onUpdate(float seconds) {
    if (drained_ == lost_) return;
    const double reach = kDrainPerSecond * seconds;
    // Moves by at most five bars a second and lands exactly on the target, which ends the run; it
    // goes backwards when the boss is healed.
    drained_ = std::clamp(lost_, drained_ - reach, drained_ + reach);
    double above = 0;
    // With 250 drained, four bars get -150, -50, 50 and 150: two are used up, the third is half
    // full and the last untouched.
    for (ui::LoadingBar* bar : bars_) bar->setPercent((above += kFullBar) - drained_);
}

}  // namespace salient
