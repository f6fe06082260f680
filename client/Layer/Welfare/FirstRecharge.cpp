/*
 * Builds the tab for the first recharge gift, whose single button either leads to the recharge
 * page or claims the gift. The server's answer sets charge_ through show, and tapped picks the
 * action from it. The button stays locked until that answer arrives and again after a successful
 * claim.
 */
#include "client/Com/Routes/Vip.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Welfare/ActivityWindow.h"
#include "client/Layer/Welfare/PanelParts.h"
#include "client/Layer/Welfare/Panels.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Activity.h"

namespace salient {
namespace {

constexpr Vec2 kButtonPlace{190, 90};
constexpr Vec2 kFirstGift{65, 135};
constexpr float kGiftPitch = 67;
constexpr float kGiftScale = 0.8f;

/// The gift for the first recharge.
class FirstRechargePanel : public Node {
public:
    explicit FirstRechargePanel(ActivityWindow& window);

private:
    // The numbers are those of the server's reply, which is cast to this type directly, so they
    // must stay as they are.
    enum class Charge { None = 0, Closed = 1, Open = 2 };

    void show(Charge charge);
    void tapped();
    void claim();

    // Held by reference, so the window must outlive the panel.
    ActivityWindow& window_;
    Charge charge_ = Charge::Closed;
    Ref<ui::Button> chongZhiBtn_;
};

FirstRechargePanel::FirstRechargePanel(ActivityWindow& window) : window_(window) {
    // One value serves twice: it names the commander's picture and finds the row that lists the
    // gifts.
    const int starter = PlayerInfo::state.player.credit;
    add(csh::createNormal("res/yunyingUI/ShouChong.json"))
        ->find<ui::Image>("img_commander")
        ->setImage(fmt::format("generalico_b/{}.png", starter));
    chongZhiBtn_ = PanelParts::addButton(*this, "ChongZhiBtn", kButtonPlace);
    chongZhiBtn_->onTap([this] { tapped(); });
    PanelParts::addGifts(*this, DataManager::requireItem("ChooseZhiHuiGuan", "tempID", starter).text("firstRecharge"),
                         kFirstGift, kGiftPitch, kGiftScale);
    // Starts locked, so a tap cannot claim or recharge before the state is known. A refused reply
    // leaves the last state standing.
    show(Charge::Closed);
    PanelParts::keepViewing(*this, [this](Wait wait) {
        NetworkManager::sendPack(this, ChargeDetailRequest{}, wait, [this](const ChargeDetailRequest::Reply& reply) {
            if (!reply.refused) show(Charge{reply.charge});
        });
    });
}

void FirstRechargePanel::show(Charge charge) {
    charge_ = charge;
    PanelParts::showButton(*chongZhiBtn_, charge != Charge::Closed, charge == Charge::None ? "马上充值" : "领取奖励");
    chongZhiBtn_->setTouchEnabled(charge != Charge::Closed);
}

void FirstRechargePanel::tapped() {
    // The button takes no touch while Closed, so what reaches claim from here is Open.
    charge_ == Charge::None ? Routes::openVip() : claim();
}

void FirstRechargePanel::claim() {
    const auto claimed = [this](const FirstChargeRewardRequest::Reply& reply) {
        if (reply.refused) return;
        // The awards shown come from the reply, not from the table row that filled the panel.
        PanelParts::showAwards(Tool::splitActivityAward(reply.firstRecharge), "首充奖励");
        ShowText::createAndRun("领取成功", PanelParts::kToastSeconds);
        PanelParts::clearMark(ActivityTab::shouChong);
        // Locks the button at once, so the gift cannot be asked for a second time while the
        // window's list is being fetched.
        show(Charge::Closed);
        window_.sendListMsg();
    };
    NetworkManager::sendClaim(this, FirstChargeRewardRequest{}, claimed);
}

}  // namespace

std::unique_ptr<Node> createShouChong(ActivityWindow& window) {
    return std::make_unique<FirstRechargePanel>(window);
}

}  // namespace salient
