/*
 * Runs a tax chest through its round: count down, wait for a tap, ask the server, open, show the
 * award and count down again. `countDown` sets `isReady_`, which decides both the look and what a
 * tap does. `isCollecting_` is one flag for several chests, so while one collects, taps on the
 * others do nothing.
 */
#include "client/Layer/Legacy/Campaign/TaxChest.h"

#include "client/Layer/Legacy/Campaign/StageTax.h"
#include "client/Widget/Card/AwardShow.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/Award.h"
#include "engine/Particle/ParticleSystem.h"
#include "engine/UI/Panel.h"

namespace salient {
namespace {

constexpr float kChestScale = 0.5f;
constexpr Vec2 kCoinsPlace{30, 80};
constexpr int kTicker = 1;

}  // namespace

TaxChest::TaxChest(const StageView& stage, bool& isCollecting) : stage_(stage), isCollecting_(isCollecting) {
    Node* face = add(csh::createNormal("res/ccsui/TaxChest.json"));
    time_ = face->find<engine::Label>("time");
    auto* area = face->find<ui::Widget>("chest");
    area->onTap([this] { tap(); });
    chest_ = area->emplace<SkeletonPlayer>("res/ui_animation/baoxiang.json", kChestScale);
    chest_->setPosition(area->size().center());
    // The coins burst when the animation itself sends its `show_coin` event, which keeps them in
    // step with the lid.
    chest_->addEventHandler("show", [area](const std::string& text) {
        if (text != "show_coin") return;
        auto* burst = area->emplace<engine::ParticleSystem>("res/particle/coin/coin.plist");
        burst->setPosition(kCoinsPlace);
        burst->removeWhenDone();
    });
    countDown();
}

void TaxChest::countDown() {
    // `countDown` is called again after each attempt, and two tickers must not run side by side.
    stopAction(kTicker);
    isReady_ = StageTax::secondsLeft(stage_) <= 0;
    show();
    if (isReady_) return;
    const auto tick = [this] {
        isReady_ = StageTax::secondsLeft(stage_) < 0;
        if (isReady_) stopAction(kTicker);
        show();
    };
    every(1, tick, kTicker);
}

void TaxChest::show() {
    time_->setText(isReady_ ? "可领取" : StageTax::clockText(StageTax::secondsLeft(stage_)));
    chest_->Play(isReady_ ? "lingqu" : "idle", isReady_);
}

void TaxChest::tap() {
    if (isCollecting_) return;
    if (!isReady_) {
        ShowText::createAndRun("未到领取时间!");
        return;
    }
    isCollecting_ = true;
    StageTax::collect(this, stage_.tempID(), [this](std::optional<int> coins) {
        // The copy still holds the record from before the reply. Without a new view, `countDown`
        // would reckon from the old collection time.
        stage_ = StageView(*stage_.row);
        // On success the flag stays set until `open` has finished; on failure it is released here.
        if (coins) return open(*coins);
        isCollecting_ = false;
        countDown();
    });
}

void TaxChest::open(int coins) {
    chest_->Play("open", false, [this, coins] {
        // Leaves the animation's end callback first, since `countDown` starts another animation on
        // the same skeleton.
        delay(0, [this, coins] {
            countDown();
            runningScene().add(
                std::make_unique<AwardShow>(std::vector{Award{Constant::TYPETAB::MONEY, 2, coins}}, "宝箱奖励"),
                OverlayZ::kPopup);
            isCollecting_ = false;
        });
    });
}

}  // namespace salient
