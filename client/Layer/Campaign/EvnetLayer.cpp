/*
 * Leads the player through an investigation, with `step_` deciding what is visible and what the
 * main button does. Starting it fills a bar, and only a full bar sends the request. A result of 1
 * shows the prizes; anything else returns to the start with a way to leave. `closeBack` runs only
 * if the window closes on the result, so an investigation broken off does not count as finished.
 */
#include "client/Layer/Campaign/EvnetLayer.h"

#include "base/Random.h"
#include "client/Com/EventHelper.h"
#include "client/Layer/Campaign/StageView.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/CardManager.h"
#include "client/Widget/csh.h"
#include "common/Data/Campaign.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/GuanKa.h"
#include "engine/Text/Label.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

constexpr Size kFrameSize{697, 473};
constexpr int kPrizePlaces = 5;

// Each begins a run of `kTexts` rows of `words`.
constexpr int kOpeningWords = 100;
constexpr int kResultWords = 110;
constexpr int kTexts = 5;

// The words lie in the middle of their ground, or above the bar or the prizes.
constexpr float kLoneWordsY = 151;
constexpr float kUpperWordsY = 192;

/// The bar gains 2 per cent a frame, until it has passed 100.
constexpr float kSearchSeconds = 51 * Director::kFrameSeconds;

}  // namespace

EvnetLayer::EvnetLayer(int stageID, OwnedCallback closeBack)
    : Window({.back = "shijian/shijianbeij.png", .size = kFrameSize, .isClose = false}),
      stageID_(stageID),
      ui_(bg()->add(csh::createNormal("res/ncsui/GuanKaPanleEvent.json"))) {
    tell(kOpeningWords);
    updateUI(Step::Start);
    ui_->find<ui::Button>("Button_5")->onTap([this] { step_ == Step::Start ? investigate() : closeWindow(); });
    ui_->find<ui::Button>("btn_leave")->onTap([this] { closeWindow(); });
    // The step is looked at when the window closes, not now. Leaving early or being closed by a
    // resync therefore skips the callback.
    setOnCloseTap(this, [this, closeBack = std::move(closeBack)] {
        if (step_ == Step::Result) closeBack();
    });
    EventHelper::addListener(this, Constant::Event::NET_RESYNCED, [this] {
        // Once the result is on show, the missing marker is no reason to close: the player must
        // still see his prizes and confirm them.
        if (step_ != Step::Result && !hasMarker(stageID_, MarkerKind::Red)) closeWindow();
    });
}

// Sets the whole look from the step alone. It hides `btn_leave` each time, so whoever wants that
// button must show it after this call.
void EvnetLayer::updateUI(Step step) {
    step_ = step;
    ui_->find("slots")->setVisible(step == Step::Result);
    ui_->find("Button_5")->setVisible(step != Step::Investigating);
    ui_->find("btn_leave")->setVisible(false);
    ui_->find("Label_3")->setY(step == Step::Start ? kLoneWordsY : kUpperWordsY);
    ui_->find("Image_40")->setVisible(step != Step::Start);
    ui_->find("progress")->setVisible(step == Step::Investigating);
    ui_->find<engine::Label>("Label_23")->setText(step == Step::Result ? "调查结果" : "正在调查......");
}

void EvnetLayer::tell(int firstWordsID) {
    // The upper end is included, hence the 1 taken off: from 100 the draw gives rows 100 to 104.
    // Each of them must exist in the table.
    const int wordsID = firstWordsID + base::Random::cosmetics().between(0, kTexts - 1);
    ui_->find<engine::Label>("Label_3")->setText(DataManager::requireItem("words", "tempID", wordsID).text("words"));
}

void EvnetLayer::investigate() {
    // Nothing here shows it again, so it stays away on a second try.
    ui_->find("fangdajing")->setVisible(false);
    updateUI(Step::Investigating);
    auto* bar = ui_->find<ui::LoadingBar>("ProgressBar_24");
    // After a failed try the bar is still full.
    bar->setPercent(0);
    // 50 frames at 2 per cent reach 100 exactly, and the 51st passes it, which is where the length
    // comes from. The request follows in the same sequence, so it cannot overtake the bar.
    run(act::sequence({act::tween(kSearchSeconds, [bar](float progress) { bar->setPercent(100 * progress); }),
                       act::call([this] { sendMsg(); })}));
}

void EvnetLayer::sendMsg() {
    const EventRequest request{.guanKaTempID = stageID_,
                               .event = static_cast<Byte>(MapEvent::Investigation),
                               .isSelected = true,
                               .isP = false,
                               .name = "",
                               .eID = ""};
    // A refusal and a failed sending end alike, in the offer to try again.
    const auto onReply = [this](const EventRequest::Reply& reply) {
        if (reply.res != 1) return offerRetry();
        showResult(Tool::zipAwards(reply.awardTypes, reply.awardTempIDs, reply.awardCounts));
    };
    NetworkManager::sendPack(this, request, Wait::AtOnce, onReply, [this] { offerRetry(); });
}

void EvnetLayer::offerRetry() {
    updateUI(Step::Start);
    ui_->find("btn_leave")->setVisible(true);
}

void EvnetLayer::showResult(const std::vector<Award>& awards) {
    updateUI(Step::Result);
    tell(kResultWords);
    ui_->find<ui::Button>("Button_5")->setText("确定");
    const int shown = std::min<int>(kPrizePlaces, awards.size());
    // Moves the row right by half the width of the empty places, to keep the prizes centred. With
    // 3 prizes and places 100 wide that is 2 * 100 / 2 = 100; with all 5 it is 0.
    ui_->find("slots")->setX(static_cast<float>(kPrizePlaces - shown) * ui_->find("Image_1")->width() / 2);
    for (int i = 0; i < shown; ++i) {
        // The places are numbered from 1 in the layout.
        Node* slot = ui_->find(fmt::format("Image_{}", i + 1));
        const Award& award = awards[i];
        slot->add(Tool::createGoodsCard({award.type, award.id, award.num, slot->size().center()}))->showClickTips();
    }
}

}  // namespace salient
