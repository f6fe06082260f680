/*
 * Runs the settings panel: two sliding switches for music and sound, and a field for gift codes.
 * The switches keep no state of their own but read it from the `se` functions and write it back
 * there. A code that is accepted closes the panel and its host and leaves an award display on the
 * running scene.
 */
#include "client/Layer/Profile/Setting.h"

#include "client/Com/Routes/Profile.h"
#include "client/Com/SoundEffects.h"
#include "client/Network/NetworkManager.h"
#include "client/Widget/Card/AwardShow.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Protocol/Player.h"
#include "engine/UI/Button.h"
#include "engine/UI/TextField.h"

namespace salient {
namespace {

// Positions of the knob along its switch; its y is left as the layout has it.
constexpr float kKnobOnX = 90;
constexpr float kKnobOffX = 22;
constexpr float kKnobSeconds = 0.1f;
constexpr int kGiftZ = 1005;

/// Gives the knob its look, and returns the place where it belongs.
Vec2 dressKnob(ui::Image& knob, bool isOn) {
    knob.setImage(isOn ? "button/open_on.png" : "button/open_off.png");
    return {isOn ? kKnobOnX : kKnobOffX, knob.y()};
}

}  // namespace

Setting::Setting() : root_(add(csh::createNormal("res/ncsui/vwk_setting.json"))) {
    setSize(root_->size());
    wireSwitch("btn_music", se::isMusicOpen, se::setMusicOpen);
    wireSwitch("btn_sound", se::IsSoundOpen, se::setSoundOpen);
    root_->find<ui::Button>("btn_back")->onTap([this] { CoverLayerManager::close(this); });
    root_->find<ui::Button>("btn_get")->onTap([this] { redeem(); });
}

// The getter and setter come in as plain functions, so one method serves both switches.
void Setting::wireSwitch(const char* name, bool (*isOn)(), void (*setOn)(bool)) {
    auto* button = root_->find<ui::Button>(name);
    const Ref knob = button->child<ui::Image>("img_btn");
    // The first placement is direct; only taps make the knob slide.
    knob->setPosition(dressKnob(*knob, isOn()));
    button->onTap([knob, isOn, setOn] {
        setOn(!isOn());
        // Quick taps would otherwise leave two slides pulling the knob in opposite directions.
        knob->stopAllActions();
        // Reads the state back after setting it, so the knob shows what is in force. The picture
        // changes at once, while the move takes 0.1 seconds.
        knob->run(act::moveTo(kKnobSeconds, dressKnob(*knob, isOn())));
    });
}

void Setting::redeem() {
    const std::string& code = root_->find<ui::TextField>("txt_in")->text();
    if (code.empty()) {
        ShowText::createAndRun("输入内容不能为空");
        return;
    }
    const auto answered = [this](const CdKeyDuiHuanRequest::Reply& reply) {
        // Only result 1 is a success; other results end in the failure text, and the panel stays
        // open for another try.
        if (reply.result == 1) return showGift(reply.reward);
        ShowText::createAndRun("兑换失败");
    };
    // A code that has been redeemed must not be called wrong.
    NetworkManager::sendClaim(this, CdKeyDuiHuanRequest{.key = code}, answered,
                              [this] { CoverLayerManager::close(this); });
}

void Setting::showGift(const std::string& awards) {
    auto* host = ancestor<CoverLayerManager>();
    // Host and awards are captured by value, because this panel is what is being removed.
    host->removeBg([host, awards] {
        // Goes onto the scene and not into the host, which is removed on the next line.
        runningScene().add(std::make_unique<AwardShow>(Tool::splitActivityAward(awards), "礼包码奖励"), kGiftZ);
        host->removeFromParent();
    });
}

void Routes::openSettings() {
    auto* host = CoverLayerManager::create();
    host->setOutTouchEnabled(false);
    host->setCurrentBg(std::make_unique<Setting>());
}

}  // namespace salient
