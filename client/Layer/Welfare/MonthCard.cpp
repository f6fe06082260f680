/*
 * Shows the month card in one panel that is filled from a single view request. The constructor
 * makes the three buttons and the gift covers hidden, and show() reveals the ones that fit the
 * reply. It also stores leftDay_ and isTaken_, which the tap handlers read later. A successful
 * claim does not touch those fields itself but asks for a new view, so show() stays the one place
 * that changes the state.
 */
#include "client/Com/Routes/Vip.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Welfare/PanelParts.h"
#include "client/Layer/Welfare/Panels.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Operat.h"

namespace salient {
namespace {

constexpr int kRenewableDays = 3;  ///< The card can be renewed when fewer are left.

constexpr Vec2 kRenewPlace{494, 72};
constexpr Vec2 kRenewShift{-30, 0};
constexpr Vec2 kTakePlace{290, 72};
constexpr Vec2 kBuyPlace{400, 73};
constexpr Vec2 kFirstCardGift{70, 50};
constexpr float kCardGiftPitch = 85;
constexpr Size kCoverSize{86, 78};
constexpr Vec2 kFirstCover{27, 12};

/// The month card: buying it, and taking its diamonds day by day.
class MonthCardPanel : public Node {
public:
    MonthCardPanel();

private:
    void sendYueKaMsg(Wait wait);
    void show(const ViewCardRequest::Reply& card);
    void take();

    int leftDay_ = 0;
    bool isTaken_ = false;  ///< Today's diamonds.
    Ref<ui::Button> yueKaGouMai_;
    Ref<ui::Button> yueKaLinQu_;
    Ref<ui::Button> yueKaMaxBtn_;
    Ref<engine::Label> yueKaLable_;
    Ref<Node> yueKaZheZhao_;
};

MonthCardPanel::MonthCardPanel() {
    Node* layout = add(csh::createNormal("res/yunyingUI/YueKa.json"));
    yueKaLable_ = layout->find<engine::Label>("lab_days");
    PanelParts::floatUpAndDown(*layout->find("img_card"));

    yueKaGouMai_ = PanelParts::addButton(*this, "ChongZhiMinBtb", kRenewPlace, kRenewShift);
    // leftDay_ is read at the time of the tap, so the latest reply counts: with 2 days left the
    // recharge opens, with 3 only the toast appears.
    yueKaGouMai_->onTap([this] {
        if (leftDay_ < kRenewableDays) return Routes::openVip();
        ShowText::createAndRun("月卡剩余时间小于3天才能付费", PanelParts::kToastSeconds);
    });
    yueKaMaxBtn_ = PanelParts::addButton(*this, "ChongZhiBtn", kBuyPlace);
    yueKaMaxBtn_->onTap([] { Routes::openVip(); });
    yueKaLinQu_ = PanelParts::addButton(*this, "ChongZhiMinBtb", kTakePlace);
    yueKaLinQu_->onTap([this] { take(); });
    for (const auto& button : {yueKaGouMai_, yueKaMaxBtn_, yueKaLinQu_}) button->setVisible(false);

    // The row is chosen by the player's credit as the panel is made. A later change of credit does
    // not alter the gifts on show.
    const std::string& gifts = DataManager::requireItem("ChooseZhiHuiGuan", "tempID", PlayerInfo::state.player.credit)
                                   .text("firstMonthRecharge");
    PanelParts::addGifts(*this, gifts, kFirstCardGift, kCardGiftPitch);
    yueKaZheZhao_ = emplace<Node>();
    // One cover for each gift, at the same pitch as the cards: the third has its left edge at x =
    // 27 + 2 * 85 = 197.
    for (std::size_t i = 0; i < Tool::splitActivityAward(gifts).size(); ++i) {
        auto* cover = yueKaZheZhao_->emplace<ui::Image>("frame/black03.png", kCoverSize);
        cover->setAnchor(Anchor::BottomLeft);
        cover->setPosition(kFirstCover + Vec2{static_cast<float>(i) * kCardGiftPitch, 0});
    }
    yueKaZheZhao_->setVisible(false);
    // Has to come last. It sends the first request at once, and the reply goes to show(), which
    // needs the label, the buttons and the covers made above.
    PanelParts::keepViewing(*this, [this](Wait wait) { sendYueKaMsg(wait); });
}

void MonthCardPanel::sendYueKaMsg(Wait wait) {
    NetworkManager::sendPack(this, ViewCardRequest{}, wait, [this](const ViewCardRequest::Reply& reply) {
        if (!reply.refused) show(reply);
    });
}

// A reply with 5 days left and reward 1 shows the renew and claim buttons, the latter as taken,
// and covers the gifts. With 0 days only the buy button is left, whatever reward says.
void MonthCardPanel::show(const ViewCardRequest::Reply& card) {
    leftDay_ = card.leftDay;
    isTaken_ = card.reward == 1;
    const bool hasCard = leftDay_ > 0;
    yueKaGouMai_->setVisible(hasCard);
    yueKaLinQu_->setVisible(hasCard);
    yueKaMaxBtn_->setVisible(!hasCard);
    yueKaZheZhao_->setVisible(hasCard && isTaken_);
    PanelParts::showButton(*yueKaGouMai_, true, "月卡续费");
    PanelParts::showButton(*yueKaLinQu_, !isTaken_, isTaken_ ? "已领取" : "领取");
    PanelParts::showButton(*yueKaMaxBtn_, true, "马上充值");
    yueKaLable_->setText(hasCard ? fmt::format("月卡剩余:{}天", leftDay_) : "月卡尚未开通");
}

void MonthCardPanel::take() {
    // The claim button only looks disabled after a claim and still takes taps, so a second tap is
    // answered here without a request.
    if (isTaken_) {
        ShowText::createAndRun("钻石已领取", PanelParts::kToastSeconds);
        return;
    }
    const auto taken = [this](const MonthCardRewardRequest::Reply& reply) {
        if (reply.refused || reply.isSuccess != 1) return;
        ShowText::createAndRun(fmt::format("获得{}钻石", reply.gold), PanelParts::kToastSeconds);
        PanelParts::showAwards({{Constant::TYPETAB::GOOLD, 1, reply.gold}}, "月卡返还");
        // Updates isTaken_ through show(), which also changes the claim button and covers the
        // gifts.
        sendYueKaMsg(Wait::AtOnce);
        PanelParts::clearMark(ActivityTab::yueKa);
    };
    NetworkManager::sendClaim(this, MonthCardRewardRequest{}, taken);
}

}  // namespace

std::unique_ptr<Node> createYueKa() {
    return std::make_unique<MonthCardPanel>();
}

}  // namespace salient
