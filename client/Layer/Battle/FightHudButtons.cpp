// The HUD's four buttons: unit info, auto battle, speed and back.

#include "client/Global/BattleOptions.h"
#include "client/Global/Settings.h"
#include "client/Layer/Battle/FightHud.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "common/Data/Tool.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

constexpr std::string_view kHideInfoSetting = "isHideArmyInfo";
constexpr Vec2 kKnobOff{22.5, 16};
constexpr Vec2 kKnobOn{22.5, 36};
/// By then the server has taken the ticket out of the bag.
constexpr float kTicketDelay = 0.5f;

bool isHideArmyInfo() {
    return Tool::getBoolForKey(kHideInfoSetting, true);
}

void showAutoState(const Node& button, std::string_view icon, bool isOn) {
    button.find<ui::Image>("sprite")->setImage(icon);
    button.find<engine::Label>("tipsLabel")->setText(isOn ? "已托管" : "托管");
}

}  // namespace

void FightHud::initButtons() {
    // Comes before the early return, since the opening battle needs it too: showStartButton turns
    // touches on when the button has arrived.
    startFightBtn().setTouchEnabled(false);
    if (options_.kind == HudOptions::Kind::Opening) {
        root_->find("groupSkillContainer")->setVisible(false);
        return;
    }
    root_->find("backContainer")->setVisible(options_.leave != nullptr);
    button("infoContainer").onTap([this] {
        // The stored setting is the one record of this choice. updateArmyInfoUI reads it back, so
        // it has to be written first.
        Tool::setBoolForKey(kHideInfoSetting, !isHideArmyInfo());
        updateArmyInfoUI();
    });
    updateArmyInfoUI();
    updateAotuItemNum();
    if (options_.kind == HudOptions::Kind::Playback) {
        ui::Button& autoBtn = button("autoContainer");
        // Playback shows the button as switched on but disabled. isAutoSkill_ stays false, and
        // enableButtons gives it no tap handler.
        showAutoState(autoBtn, "icon/jiqiren_huise.png", true);
        autoBtn.find("labelBg")->setVisible(false);
        autoBtn.setEnabled(false);
    }
}

// Runs at the end of slideIn, so auto, speed and back do not answer while the HUD is coming in.
// The info button is already connected by initButtons.
void FightHud::enableButtons() {
    if (options_.kind == HudOptions::Kind::Simulated) button("autoContainer").onTap([this] { toggleAuto(); });
    button("quickContainer").onTap([this] {
        Tool::setGameSpeed();
        showSpeed();
    });
    button("backContainer").onTap([this] { askToLeave(); });
}

void FightHud::updateArmyInfoUI() {
    const bool isHidden = isHideArmyInfo();
    button("infoContainer").find("childSprite")->setPosition(isHidden ? kKnobOff : kKnobOn);
    for (BattleUnit* unit : field_.units()) isHidden ? unit->hideInfo() : unit->showInfo();
}

void FightHud::toggleAuto() {
    // The check guards both directions: a refusal leaves the flag, the icon and the text as they
    // were.
    if (!Tool::canAutoFight()) return;
    isAutoSkill_ = !isAutoSkill_;
    showAutoState(button("autoContainer"), isAutoSkill_ ? "icon/jiqiren2.png" : "icon/jiqiren.png", isAutoSkill_);
    // Switching off spends no delay on a refresh; the number of tickets is read again after
    // switching on.
    if (isAutoSkill_) delay(kTicketDelay, [this] { updateAotuItemNum(); });
}

void FightHud::updateAotuItemNum() {
    const int tickets = Tool::getItemNum(Constant::kAutoFightTicketID);
    button("autoContainer").find<engine::Label>("Label_14")->setText(std::to_string(tickets));
}

void FightHud::showSpeed() {
    button("quickContainer").find<ui::Image>("sprite")->setImage(Tool::gameSpeedIcon());
}

void FightHud::askToLeave() {
    // The leave callback is copied, not moved, so the question can be asked again after a cancel.
    TipsWindow::Desc box{
        .msg = "是否确定退出战斗?", .style = TipsWindow::Style::OkCancel, .callBackOk = options_.leave, .owner = this};
    if (options_.kind != HudOptions::Kind::Simulated) {
        box.msg = "你还没看完哦，现在退出录像回放吗?";
        box.okText = "不看了";
        box.cancelText = "继续看";
    }
    // Kept so that retire can find the window.
    question_ = TipsWindow::create(std::move(box));
}

void FightHud::retire() {
    setVisible(false);
    // Hiding the HUD does not answer an open question. Removing the window keeps a late
    // confirmation from calling leave once the battle is decided.
    if (question_) question_->removeFromParent();
}

}  // namespace salient
