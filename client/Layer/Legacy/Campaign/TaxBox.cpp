/*
 * Shows a stage's tax as a box that is redrawn every second from `secondsLeft`, and collects it on
 * a tap. A successful collection lets the coins rise beside the box and then tells the owner
 * through `onCollected_`.
 */
#include "client/Layer/Legacy/Campaign/TaxBox.h"

#include "client/Layer/Legacy/Campaign/StageTax.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"

namespace salient {
namespace {

/// Where the coins begin to rise.
constexpr Vec2 kCoinsOffset{-10, 50};
constexpr float kRise = 30;
constexpr float kRiseSeconds = 1;

}  // namespace

TaxBox::TaxBox(const StageView& stage, std::function<void()> onCollected)
    : stage_(stage), onCollected_(std::move(onCollected)), box_(add(csh::createNormal("res/ccsui/TaxBox.json"))) {
    box_->setAnchor(Anchor::BottomRight);
    box_->as<ui::Button>()->onTap([this] { tap(); });
    box_->find<engine::Label>("gold")->setText(stage.row->text("recoveryMoney"));
    // Draws at once, as the timer's first call comes a second later.
    show();
    every(1, [this] { show(); });
}

void TaxBox::show() {
    const int left = StageTax::secondsLeft(stage_);
    const bool isReady = left < 0;
    box_->find<engine::Label>("time")->setText(isReady ? "征税" : StageTax::clockText(left));
    box_->find("gold")->setVisible(isReady);
    box_->find("sp_gold")->setVisible(isReady);
}

void TaxBox::tap() {
    if (StageTax::secondsLeft(stage_) > 0) {
        ShowText::createAndRun("征税时间未到!");
        return;
    }
    StageTax::collect(this, stage_.tempID(), [this](std::optional<int> coins) {
        if (!coins) return;
        // Has to come before `onCollected_`, which may remove the box, while `floatUp` still needs
        // its position and parent.
        floatUp(*coins);
        onCollected_();
    });
}

void TaxBox::floatUp(int coins) {
    auto label =
        Label::create({.text = fmt::format("+{}", coins), .color = COLOR_BLACK, .pos = position() + kCoinsOffset});
    label->run(act::sequence(
        {act::spawn({act::moveBy(kRiseSeconds, {0, kRise}), act::fadeOut(kRiseSeconds)}), act::removeSelf()}));
    // The label belongs to the parent, so it finishes its rise even if the box is gone. Its place
    // is therefore reckoned in the parent's coordinates.
    parent()->add(std::move(label), 1);
}

}  // namespace salient
