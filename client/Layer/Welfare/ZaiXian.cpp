/*
 * Shows a countdown to the next online reward and a button to claim it. The server's replies drive
 * the panel: each accepted one goes through `show()`, which stores the seconds left and the step,
 * redraws, and starts a one-second countdown if time is left. At zero the panel asks the server
 * again, and the button changes only with that reply. The reply to a claim also ends in `show()`,
 * which starts the next round.
 */
#include "client/Global/RedPointSystem/ActivityRed.h"
#include "client/Layer/Welfare/PanelParts.h"
#include "client/Layer/Welfare/Panels.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Sign.h"

namespace salient {
namespace {

constexpr Vec2 kOnlineButtonPlace{316, 90};
constexpr Vec2 kOnlineButtonShift{-36, 0};
constexpr Color kWaitingTint{170, 170, 170};
constexpr int kCountdown = 1;

/// The next reward for the time spent online today.
class OnlinePanel : public Node {
public:
    OnlinePanel();

private:
    void show(const OnlineReply& reply);
    void tick();
    void claim();
    bool canClaim() const;

    int zaiXianTime_ = 0;  ///< Seconds until the next reward.
    int zaiXianStep_ = 0;  ///< How many are taken.
    Ref<engine::Label> time_;
    Ref<Node> picture_;
    Ref<ui::Button> button_;
};

OnlinePanel::OnlinePanel() {
    Node* layout = add(csh::createNormal("res/yunyingUI/ZaiXianJiangLi.json"));
    time_ = layout->find<engine::Label>("Label_4");
    picture_ = layout->find("Image_5");
    button_ = PanelParts::addButton(*this, "ChongZhiBtn", kOnlineButtonPlace, kOnlineButtonShift);
    button_->onTap([this] { claim(); });
    PanelParts::showButton(*button_, true, "领取奖励");
    // Both fields are still 0 here, which can already pass `canClaim()`; the immediate overlay
    // keeps touches off while the first reply is awaited.
    NetworkManager::keepFresh(this, OnlineLeftTimeRequest{}, Wait::AtOnce,
                              [this](const OnlineReply& reply) { show(reply); });
}

bool OnlinePanel::canClaim() const {
    // With five rows, step 4 leaves one reward to claim and step 5 leaves none.
    return zaiXianTime_ == 0 && zaiXianStep_ < std::ssize(DataManager::getTempData("OnlineTemp"));
}

void OnlinePanel::show(const OnlineReply& reply) {
    // A negative value would never equal 0, and `canClaim()` would stay false.
    zaiXianTime_ = std::max(0, reply.left);
    zaiXianStep_ = reply.step;
    time_->setText(Tool::timeToData1(zaiXianTime_));
    picture_->setColor(canClaim() ? Color::White : kWaitingTint);
    PanelParts::showButton(*button_, canClaim(), canClaim() ? "领取奖励" : "已领取");
    if (canClaim()) ActivityRed::addZaiXian(CommonRedPoint::Type::OnlineReward);
    // A refresh may arrive in mid-countdown; the old timer must go before a new one starts from
    // the new value.
    stopAction(kCountdown);
    if (zaiXianTime_ > 0)
        every(
            1, [this] { tick(); }, kCountdown);
}

void OnlinePanel::tick() {
    time_->setText(Tool::timeToData1(--zaiXianTime_));
    if (zaiXianTime_ > 0) return;
    // Stopped before the request goes out, or the time would fall below 0 while the reply is on
    // its way.
    stopAction(kCountdown);
    NetworkManager::sendPack(this, OnlineLeftTimeRequest{}, Wait::AtOnce, [this](const OnlineReply& reply) {
        if (!reply.refused) show(reply);
    });
}

void OnlinePanel::claim() {
    if (!canClaim()) {
        ShowText::createAndRun("时间未到,无法领取", PanelParts::kToastSeconds);
        return;
    }
    const auto claimed = [this](const OnlineReply& reply) {
        if (reply.refused) return;
        // Rewards are numbered from 1: with two taken, the claim asks for `tempID` 3, and a `step`
        // of 3 in the reply is both that row and the new count.
        const Row& taken = DataManager::requireItem("OnlineTemp", "tempID", reply.step);
        PanelParts::showAwards(Tool::splitActivityAward(taken.text("reward")), "在线奖励");
        PanelParts::clearMark(ActivityTab::zaiXian);
        show(reply);
    };
    NetworkManager::sendClaim(this, OnlineRewardRequest{.tempID = zaiXianStep_ + 1}, claimed);
}

}  // namespace

std::unique_ptr<Node> createZaiXian() {
    return std::make_unique<OnlinePanel>();
}

}  // namespace salient
