/*
 * Shows two VIP gifts in one panel, one tied to the level and one for each day, with a claim
 * button for each. view() writes the player's level and requests the state, and the reply is split
 * between updateVipAward() and showDaily(). take() serves both buttons and tells the gifts apart
 * by VipGift.
 */
#include "client/Com/Routes/Vip.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Welfare/PanelParts.h"
#include "client/Layer/Welfare/Panels.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Operat.h"
#include "engine/Text/BitmapLabel.h"

namespace salient {
namespace {

constexpr Vec2 kFirstLevelGift{230, 270};
constexpr float kLevelGiftPitch = 60;
constexpr float kLevelGiftScale = 0.64f;
constexpr Vec2 kFirstDailyGift{100, 120};
constexpr float kDailyGiftPitch = 90;
constexpr float kDailyGiftScale = 0.9f;

// The numbers are sent to the server as the type of VipRewardRequest, so they must not be changed
// on this side alone.
enum class VipGift { OfLevel = 0, Daily = 1 };

/// A gift for each VIP level, and one every day.
class VipAwardPanel : public Node {
public:
    VipAwardPanel();

private:
    void view(Wait wait);
    void updateVipAward(const VipGiftReply& reply);
    void showDaily(const VipGiftReply& reply);
    void take(VipGift gift);

    Ref<Node> layout_;
    Ref<Node> vipAward_;  ///< The cards of the level's gift.
    Ref<Node> dailyAward_;
};

VipAwardPanel::VipAwardPanel() {
    layout_ = add(csh::createNormal("res/yunyingUI/VipAward.json"));
    // The cards get holders of their own, so that a refresh can clear them without touching the
    // layout.
    vipAward_ = emplace<Node>();
    dailyAward_ = emplace<Node>();
    layout_->find<ui::Button>("Button_5")->onTap([this] { take(VipGift::OfLevel); });
    layout_->find<ui::Button>("Button_6")->onTap([this] { take(VipGift::Daily); });
    layout_->find<ui::Button>("Button_9")->onTap([] { Routes::openVip(); });
    // Ignores the wait it is given: the first request, too, goes out with Wait::None.
    PanelParts::keepViewing(*this, [this](Wait) { view(Wait::None); });
}

void VipAwardPanel::view(Wait wait) {
    // Written before the request, so the level is right even if the reply is refused.
    layout_->find<engine::BitmapLabel>("num_vip")->setText(std::to_string(PlayerInfo::state.player.vipLevel));
    NetworkManager::sendPack(this, VipOpenRequest{}, wait, [this](const VipGiftReply& reply) {
        if (reply.refused) return;
        updateVipAward(reply);
        showDaily(reply);
    });
}

// Clears the old cards first, or each refresh would pile new ones on top. For a player at level 5,
// a status other than 0 with a next level of 5 means that all is taken; with a next level of 6 it
// means that the player's level is too low. A status of 0 shows the claim button.
void VipAwardPanel::updateVipAward(const VipGiftReply& reply) {
    vipAward_->removeAllChildren();
    PanelParts::addGifts(*vipAward_, reply.vipReward, kFirstLevelGift, kLevelGiftPitch, kLevelGiftScale);
    layout_->find<engine::BitmapLabel>("num_level")->setText(std::to_string(reply.nextVipRewardStatus));
    layout_->find("Button_5")->setVisible(reply.vipRewardStatus == 0);
    // After the last level the gift taken last stays on show.
    const bool isLastTaken =
        reply.vipRewardStatus != 0 && reply.nextVipRewardStatus <= PlayerInfo::state.player.vipLevel;
    layout_->find<engine::Label>("lab_offer")->setText(isLastTaken ? "已领" : "可领");
    layout_->find<engine::Label>("lab_closed")->setText(isLastTaken ? "已全部领取" : "等级不足");
}

void VipAwardPanel::showDaily(const VipGiftReply& reply) {
    dailyAward_->removeAllChildren();
    PanelParts::addGifts(*dailyAward_, reply.vipDay, kFirstDailyGift, kDailyGiftPitch, kDailyGiftScale);
    layout_->find("Button_6")->setVisible(reply.vipDayStatus == 0);
}

// The two gifts end differently. The reply for the level gift carries the state to show next, so
// the panel is filled from it. For the daily gift only the refusal is read from the reply: the
// awards come from the VipTemp row of the player's level, and the button is simply hidden.
void VipAwardPanel::take(VipGift gift) {
    const auto taken = [this, gift](const VipGiftReply& reply) {
        if (reply.refused) return;
        if (gift == VipGift::OfLevel) {
            updateVipAward(reply);
        } else {
            const Row& level = DataManager::requireItem("VipTemp", "vip", PlayerInfo::state.player.vipLevel);
            PanelParts::showAwards(Tool::splitActivityAward(level.text("vipDay")), "VIP礼包");
            layout_->find("Button_6")->setVisible(false);
        }
        // Button_5 is visible while a level gift can be claimed. Taking the daily gift therefore
        // leaves the mark in place if a level gift still waits.
        if (!layout_->find("Button_5")->isVisible()) PanelParts::clearMark(ActivityTab::vipAward);
    };
    NetworkManager::sendClaim(this, VipRewardRequest{.type = static_cast<int>(gift)}, taken);
}

}  // namespace

std::unique_ptr<Node> createVipAward() {
    return std::make_unique<VipAwardPanel>();
}

}  // namespace salient
