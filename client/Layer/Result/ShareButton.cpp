/*
 * Shares a victory and counts down until the next share. The remaining seconds decide what a tap
 * does: at zero it shares, above that it offers to clear the wait for diamonds. The sharing, the
 * clearing and the tick of each second all change the time through one setter, which keeps the
 * label in step.
 */
#include "client/Layer/Result/ShareButton.h"

#include "client/Network/NetworkManager.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/csh.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Vip.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr float kToastSeconds = 0.5f;

}  // namespace

ShareButton::ShareButton(int coolDownTime) {
    add(csh::createNormal("res/ncsui/FightEndShare.json"));
    // Must be found before the cool-down is set, which writes to it.
    label_ = find<engine::Label>("coolDownLabel");
    setCoolDown(coolDownTime);
    find<ui::Button>("shareBtn")->onTap([this] { coolDownTime_ > 0 ? offerReset() : share(); });
    // Goes on after zero as well, where the setter holds the time at 0.
    every(1, [this] { setCoolDown(coolDownTime_ - 1); });
}

void ShareButton::share() {
    const VipShareRequest request{.content = "就是喜欢分享，你来打我呀！！！"};
    // Also run when the request gets no answer; a reply that refuses the share starts no
    // cool-down.
    const auto beginCoolDown = [this] {
        setCoolDown(VipShareRequest::kCoolDownSeconds);
        // The setter hides the label but does not show it, so a wait given to the constructor runs
        // unseen until a share.
        label_->setVisible(true);
    };
    const auto answered = [beginCoolDown](const VipShareRequest::Reply& reply) {
        ShowText::createAndRun(reply.result == 1 ? "分享成功" : "分享失败", kToastSeconds);
        if (reply.result == 1) beginCoolDown();
    };
    // No reply tells the cool-down later. To clear one that has not begun costs nothing.
    NetworkManager::sendPack(this, request, answered, beginCoolDown);
}

void ShareButton::offerReset() {
    TipsWindow::create({.msg = fmt::format("是否花费{}钻石清除冷却时间?", VipShareRequest::kResetPrice),
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = [this] { reset(); },
                        .owner = this});
}

void ShareButton::reset() {
    const VipFunRequest request{.funID = VipFunction::ClearBattleEndCoolDown, .number = 0};
    NetworkManager::sendPack(this, request, [this](const VipFunRequest::Reply& reply) {
        ShowText::createAndRun(reply.result == 1 ? "重置成功" : "重置失败", kToastSeconds);
        // The wait ends here only when the server agrees; setting 0 also hides the label.
        if (reply.result == 1) setCoolDown(0);
    });
}

void ShareButton::setCoolDown(int seconds) {
    // One tick after 0 would give -1, which becomes 0.
    coolDownTime_ = std::max(seconds, 0);
    label_->setText("冷却 " + Tool::timeToData1(coolDownTime_));
    if (coolDownTime_ == 0) label_->setVisible(false);
}

}  // namespace salient
