/*
 * Runs the arena screen: the opponents, the attempts left, the cool-down and the player's line-up.
 * `state_` holds the latest answer of the server; `sendInitPack` replaces it, the timer counts its
 * cool-down down, and successful purchases adjust it in place. After such a change
 * `updateRightView` or `updateTimeLabel` must run to show it. The player's own honor and power
 * come from `PlayerInfo` instead, through `showOwn`.
 */
#include "client/Layer/Arena/ArenaLayer.h"

#include <algorithm>

#include "client/Com/Routes/Arena.h"
#include "client/Com/Routes/MessageBox.h"
#include "client/Com/Routes/Troop.h"
#include "client/Global/Lookups.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/RedPointSystem/CommonRedPoint.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Layer/Arena/ArenaRecord.h"
#include "client/Layer/Arena/DailyAwardLayer.h"
#include "client/Layer/Arena/HeroListLayer.h"
#include "client/Layer/Arena/Historiographer.h"
#include "client/Layer/Arena/PlayVideoLayer.h"
#include "client/Layer/Arena/QualifyingLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/BaseLayer.h"
#include "client/Widget/Card/FormationControlThree.h"
#include "client/Widget/Factories.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Popup/TipsWindow.h"
#include "client/Widget/Taps.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Vip.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

constexpr int kOpponents = 3;
constexpr int kLastFixedRank = 100;  ///< Up to it nobody chooses among his opponents.
constexpr Vec2 kArenaStripDrop{0, -25};
constexpr Size kPowerSize{200, 34};
constexpr Vec2 kPowerPlace{0, 165};
constexpr Vec2 kLogMarkPlace{114, 44};
constexpr TapBounce kArenaBounce{.scale = 1.05f};

constexpr Color kRefusedTint{150, 150, 150};
constexpr float kReadyScale = 0.8f;
constexpr float kPanelSeconds = 0.4f;
constexpr float kHistoryDelay = 0.2f;
constexpr float kResetToastSeconds = 0.5f;

}  // namespace

ArenaLayer::ArenaLayer()
    : root_(add(csh::createNormal("res/ncsui/PaiWeiMain.json"))),
      lineUp_(emplace<FormationControlThree>(FormationControlThree::Mode::Arena)) {
    UIScale::place(root_);
    UIScale::setUIScale(lineUp_);
    lineUp_->setPosition(VisibleRect::bottom() + kArenaStripDrop);
    auto* plate = lineUp_->add(
        Sprite::create({.img = "frame/shuomingtiao.png", .sc9 = true, .size = kPowerSize, .pos = kPowerPlace}), 1);
    power_ = plate->add(Label::create({.text = "战斗力:999", .fontSize = 20, .pos = kPowerSize.center()}));
    // The panel starts at no size and grows when the first answer arrives in `sendInitPack`.
    root_->find("Image_4")->setScale(0);
    wireButtons();
    for (int i = 0; i < kOpponents; ++i) wireOpponent(i);
}

void ArenaLayer::wireButtons() {
    const auto wire = [this](const char* name, std::function<void()> action) {
        setTap(root_->find<ui::Button>(name), std::move(action), kArenaBounce);
    };
    wire("Button_8", [this] { editLineUp(); });
    wire("Button_8_0", [] { runningScene().emplace<HeroListLayer>(); });
    wire("Button_8_1", [] { runningScene().emplace<PlayVideoLayer>(); });
    wire("Button_8_2", [] { runningScene().emplace<DailyAwardLayer>(); });
    wire("Button_8_3", [] { Routes::showNotice("此功能暂未开放"); });
    // One button with two uses, chosen at the tap: it offers to end a running cool-down, and
    // otherwise asks for other opponents.
    wire("Button_27", [this] { state_.cdTime > 0 ? clearCoolDown() : changeOpponents(); });
    wire("Button_27_0", [this] { sendBuyMsg(); });
}

// Hides the panel until `updateRightView` has an opponent for it. The taps keep the index and look
// the opponent up when they happen, so they follow a reloaded list. The index is valid because a
// panel without an entry is hidden.
void ArenaLayer::wireOpponent(int index) {
    auto* panel = root_->find<ui::Image>(fmt::format("opponent{}", index + 1));
    panel->setVisible(false);
    setTap(
        panel, [this, index] { viewLineUp(state_.qualifyingSnapList[index]); }, kArenaBounce);
    setTap(
        panel->find<ui::Button>("Button_23"), [this, index] { challenge(index); }, kArenaBounce);
}

// Starts the loading, the one-second timer and the subscription to the player's data. `onExit`
// ends the last two, so that entering again does not double them.
void ArenaLayer::onEnter() {
    sendInitPack();
    timer_ = Director::get().scheduler().every(
        this, 1, [this] { tick(); }, TimeBase::Real);
    listeners_.add(PlayerInfo::keepShown(this, [this] { showOwn(); }));
}

void ArenaLayer::onExit() {
    timer_.cancel();
    listeners_.clear();
}

// Loads the arena, on entry and again for new opponents. The previous subscription is cancelled
// first, so that only one feeds `state_`.
void ArenaLayer::sendInitPack() {
    const auto show = [this](const GetQualifyingRequest::Reply& reply) {
        state_ = reply;
        // Puts the lowest rank number on the first panel. It must come before `updateRightView`,
        // since panels and taps use the same indices into this list.
        std::ranges::stable_sort(state_.qualifyingSnapList, {}, &QualifyingSnap::rank);
        updateRightView();
        waitForReader(*this);
        root_->find<engine::Label>("Label_20_0_1")->setText(std::to_string(state_.rank));
        if (PlayerInfo::state.jingjichang) delay(kHistoryDelay, [this] { showHistory(); });
        // On a reload the panel already has its full size, so this changes nothing visible.
        root_->find("Image_4")->run(act::scaleTo(kPanelSeconds, 1).eased(Ease::BackOut));
        sendCountMsg();
    };
    loaded_.cancel();
    loaded_ = NetworkManager::keepFresh<GetQualifyingRequest>(this, {}, Wait::AtOnce, show);
}

// Fetches the count that `sendBuyMsg` needs to find the price. If the request is refused, the
// count keeps its former value; while there is none, no purchase is offered.
void ArenaLayer::sendCountMsg() {
    NetworkManager::sendPack(this, VipFunTimesRequest{}, Wait::AtOnce, [this](const VipFunTimesRequest::Reply& reply) {
        if (!reply.refused) jingjiCount_ = reply.jingji;
    });
}

void ArenaLayer::updateRightView() {
    root_->find<engine::Label>("Label_21")->setText(fmt::format("{}/{}", state_.leftTimes, state_.totalTimes));
    // More attempts are on sale only when none are left.
    root_->find("Button_27_0")->setVisible(state_.leftTimes <= 0);
    updateTimeLabel();
    // The tint follows both uses of the button. Rank 100 without a cool-down is greyed, while rank
    // 101, or any rank during a cool-down, is not. The grey button still takes taps, and
    // `changeOpponents` then explains the refusal.
    const bool mayChange = state_.cdTime > 0 || state_.rank > kLastFixedRank;
    root_->find("Button_27")->setColor(mayChange ? Color::White : kRefusedTint);

    for (int i = 0; i < kOpponents; ++i) {
        Node* panel = root_->find(fmt::format("opponent{}", i + 1));
        // The server may name fewer opponents than there are panels; the spare ones are hidden and
        // left unfilled.
        panel->setVisible(i < std::ssize(state_.qualifyingSnapList));
        if (!panel->isVisible()) continue;
        const QualifyingSnap& opponent = state_.qualifyingSnapList[i];
        panel->find<ui::Image>("Image_11_0")
            ->setImage(opponent.headIcon.empty() ? Tool::getPlayerIcon() : Tool::getAvatartPathByID(opponent.headIcon));
        panel->find<engine::Label>("Label_25")->setText(fmt::format("排名:{}", opponent.rank));
        panel->find<engine::Label>("Label_26")->setText(fmt::format("战斗力 {}", opponent.fight));
        panel->find<engine::Label>("Label_10")->setText(opponent.name);
    }
}

void ArenaLayer::showOwn() {
    root_->find<engine::Label>("Label_20_0_1_0")->setText(std::to_string(PlayerInfo::state.player.honor));
    power_->setText(fmt::format("战斗力:{}", PlayerInfo::state.fightValue));
    ShowRedPoint::LogicRed(root_->find("Button_8_1"), CommonRedPoint::has(CommonRedPoint::Type::Arena), kLogMarkPlace);
}

// Tests the record again because the call comes after a delay, in which it may have gone. A window
// that is still held in `history_` keeps a second one from opening when the arena is loaded again.
void ArenaLayer::showHistory() {
    if (!history_ && PlayerInfo::state.jingjichang) history_ = Historiographer::open(*PlayerInfo::state.jingjichang);
}

int ArenaLayer::cdMoney() const {
    // Rounds up to whole minutes, so a minute that has begun is charged in full: 60 seconds cost
    // one minute, 61 cost two, and 0 costs nothing.
    const int minutesBegun = (state_.cdTime + 59) / 60;
    return minutesBegun * DataManager::getTempData("PaiWeiSaiTemp").at(0)->integer("clearCost");
}

// Shows the remaining time, or that a challenge is allowed, and gives the shared button the
// picture of its present use.
void ArenaLayer::updateTimeLabel() {
    const bool isReady = state_.cdTime == 0;
    auto* label = root_->find<engine::Label>("Label_19");
    label->setText(isReady ? "允许挑战" : Tool::timeToData1(state_.cdTime));
    label->setScale(isReady ? kReadyScale : 1);
    root_->find<ui::Image>("ico")->setImage(isReady ? "button/huanyipi.png" : "button/lijilengque.png");
}

// Counts down locally between the server's answers and rests at 0.
void ArenaLayer::tick() {
    if (state_.cdTime == 0) return;
    --state_.cdTime;
    // The end of the cool-down also changes what the button offers.
    state_.cdTime == 0 ? updateRightView() : updateTimeLabel();
}

void ArenaLayer::changeOpponents() {
    if (state_.rank <= kLastFixedRank) {
        Routes::showNotice("前100名无法更换对手");
    } else {
        sendInitPack();
    }
}

// Ends the cool-down for diamonds. The `VipTemp` row of the player's level decides whether he may,
// and a level without a row is refused as well. The level in the notice is fixed text, so it does
// not follow the table.
void ArenaLayer::clearCoolDown() {
    const Row* vip = DataManager::getDataItem("VipTemp", "vip", PlayerInfo::state.player.vipLevel);
    if (!vip || vip->integer("clearJingji") != 1) {
        Routes::showNotice("VIP3方可重置冷却时间！");
        return;
    }
    const auto clear = [this] {
        NetworkManager::sendPack(this, VipFunRequest{.funID = VipFunction::ClearArenaCoolDown, .number = 0},
                                 [this](const VipFunRequest::Reply& reply) {
                                     if (reply.result != Constant::Network::CODE_SUCCESS) return;
                                     // The cool-down is cleared here without a reload, so the
                                     // opponents stay the same. The full update is needed because
                                     // the button's tint depends on the cool-down too.
                                     state_.cdTime = 0;
                                     ShowText::createAndRun("重置成功", kResetToastSeconds);
                                     updateRightView();
                                 });
    };
    // The price is worked out once, when the question opens. Nothing is sent until the player
    // agrees.
    TipsWindow::create({.msg = fmt::format("是否花费{}钻石冷却时间?", cdMoney()),
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = clear,
                        .owner = this});
}

void ArenaLayer::sendBuyMsg() {
    // The price belongs to the next purchase: after two of them the row with number 3 applies. An
    // unknown count and a table without such a row end in the same message.
    const Row* price = jingjiCount_ ? DataManager::getDataItem("BuyNumberCost", "number", *jingjiCount_ + 1) : nullptr;
    if (!price) {
        ShowText::createAndRun("暂时无法购买次数");
        return;
    }
    const auto buy = [this] {
        NetworkManager::sendPack(this, VipFunRequest{.funID = VipFunction::BuyArenaAttempts, .number = 0},
                                 [this](const VipFunRequest::Reply& reply) {
                                     const bool bought = reply.result == Constant::Network::CODE_SUCCESS;
                                     ShowText::createAndRun(bought ? "重置成功" : "重置失败", kResetToastSeconds);
                                     if (!bought) return;
                                     // A purchase restores the full number of attempts, so 0/5
                                     // becomes 5/5 and the update hides the buy button.
                                     state_.leftTimes = state_.totalTimes;
                                     updateRightView();
                                 });
    };
    TipsWindow::create({.msg = fmt::format("是否花费{}钻石重置竞技场次数?", price->integer("resetArenaNumber")),
                        .style = TipsWindow::Style::OkCancel,
                        .callBackOk = buy,
                        .owner = this});
}

void ArenaLayer::editLineUp() {
    // The scene is looked up when the editor calls back, not now. The cast to a reference throws
    // if the running scene is not a `NewMainScene`, the kind that `arenaScene` builds.
    Routes::openLineUpEditor([this] { dynamic_cast<NewMainScene&>(runningScene()).backToTown(); });
}

void ArenaLayer::challenge(int index) {
    const QualifyingBattleRequest request{.challengedID = state_.qualifyingSnapList[index].playerID};
    NetworkManager::sendPack(this, request, Wait::AtOnce, [](const QualifyingBattleRequest::Reply& reply) {
        // The battle is played from the record in the reply; a reply without one starts nothing.
        // The callback uses nothing of this layer.
        if (reply.vobj) playArenaRecord({.recordjson = reply.vobj, .history = reply.history});
    });
}

/// The arena on its backdrop.
class Sportslayer : public BaseLayer {
public:
    Sportslayer() {
        setBackground("tongyong/beijingtu_1.jpg");
        emplace<ArenaLayer>();
    }
};

// Builds the arena inside a `NewMainScene`, which the way back from the line-up editor relies on.
std::unique_ptr<Scene> Routes::arenaScene() {
    auto scene = std::make_unique<NewMainScene>(HubOptions{.uifiles = {"res/package/jingjichang_1.plist"}});
    scene->backToTown();
    scene->emplace<Sportslayer>();
    return scene;
}

}  // namespace salient
