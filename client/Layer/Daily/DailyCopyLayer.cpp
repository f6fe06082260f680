/*
 * Runs the hub screen, where mode_ decides what is shown and updateAll draws it. On entering, the
 * tab is marked at once, but the page is filled only when the answer about the daily copies
 * arrives. The endless and battlefield pages share panel_ and its buttons, so each of them must
 * set every part that the other may have changed. The remaining pages are handed to copies_. The
 * endless page sends a second request, and its enter button works only after that reply.
 */
#include "client/Layer/Daily/DailyCopyLayer.h"

#include "client/Com/Constant.h"
#include "client/Global/OpenControl.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Daily/DailyCopies.h"
#include "client/Layer/Daily/WuXianPopLayer.h"
#include "client/Layer/Daily/WuXianRankLayer.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/BaseLayer.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Openers.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/Taps.h"
#include "client/Widget/Transition/Loading.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Vip.h"
#include "common/Rules/Terms.h"
#include "engine/Text/Label.h"
#include "engine/UI/Button.h"

namespace salient {
namespace {

using OpenControl::func;
using Routes::DailyPage;

struct DailyTab {
    const char* button;
    const char* title;
    DailyPage mode;
    func gate;
};
constexpr DailyTab kTabs[] = {{"tab1", "战场", DailyPage::Battlefield, func::zhanchang},
                              {"tab2", "无限挑战", DailyPage::Endless, func::wireless}};

constexpr float kChosenTabShift = -20;
constexpr float kTabFadeSeconds = 0.3f;
constexpr Color kWaitingTint{100, 100, 100};
constexpr float kAttemptsShift = -30;
constexpr int kEndlessHelp = 13;
constexpr int kBattlefieldHelp = 14;

/// Whether the player's VIP level lets him reset the attempts of the endless challenge.
bool mayReset() {
    const Row* vip = DataManager::getDataItem("VipTemp", "vip", PlayerInfo::state.player.vipLevel);
    // A VIP level without a row in the table may not reset.
    return vip && vip->integer("resetUnLimitedTimes") >= 1;
}

}  // namespace

// Members are initialised in the order of their declaration, and the list depends on it: panel_,
// copies_ and attemptsPlace_ all search in root_, which must exist first.
DailyCopyLayer::DailyCopyLayer(DailyPage mode)
    : root_(add(csh::create("res/ccsui/DailyCopy.json"))->child(csh::kRootTag)),
      panel_(root_->find("Image_4")->add(csh::createWidget("res/ccsui/WuXianRightPanel.json"))),
      copies_(emplace<DailyCopies>(*root_->find("Image_4"))),
      mode_(mode),
      attemptsPlace_(root_->find("Label_31")->position()) {
    UIScale::setUIScale(root_->find("stage"));
    // Stays hidden until updateAll knows that the page uses it.
    panel_->setVisible(false);
    createCopyList();
    wirePanel();
}

void DailyCopyLayer::createCopyList() {
    for (const DailyTab& tab : kTabs) {
        auto* button = root_->find<ui::Button>(tab.button);
        button->find<engine::Label>("title")->setText(tab.title);
        // Holding a reference to the tab works because kTabs has static storage and outlives the
        // button. If the gate is closed, mode_ keeps its value and the page stays as it is.
        setTap(button, [this, &tab] {
            if (!OpenControl::getData(tab.gate, OpenControl::Tip::Show)) return;
            mode_ = tab.mode;
            selectTab();
            updateAll();
        });
    }
}

void DailyCopyLayer::wirePanel() {
    panel_->find("reset")->setVisible(false);
    setTap(panel_->find<ui::Button>("Button_8"), [this] { enter(); });
    setTap(panel_->find<ui::Button>("rank"), [this] { showRanking(); });
    setTap(panel_->find<ui::Button>("reset"), [this] { resetAttempts(); });
    setTap(panel_->find<ui::Button>("help"), [this] { showHelp(); });
}

void DailyCopyLayer::onEnter() {
    selectTab();
    getTime();
}

void DailyCopyLayer::selectTab() {
    // A page without a tab of its own counts as endless here, so opening the experience copies
    // marks "tab2". mode_ itself is not changed.
    const DailyPage chosen = mode_ == DailyPage::Battlefield ? mode_ : DailyPage::Endless;
    for (const DailyTab& tab : kTabs) {
        const bool isChosen = tab.mode == chosen;
        Node* button = root_->find(tab.button);
        Node* highlight = button->find("highlight");
        button->stopAllActions();
        // An action stopped halfway would leave the button at an odd size, so the scale is set
        // back by hand.
        button->setScale(1);
        // Counted from the parent's middle and not from the present place, so repeated calls do
        // not add up: in a parent 200 wide the chosen tab sits at 80 and the other at 100.
        button->setX(button->parent()->width() / 2 + (isChosen ? kChosenTabShift : 0));
        highlight->stopAllActions();
        highlight->run(isChosen ? act::fadeIn(kTabFadeSeconds) : act::fadeOut(kTabFadeSeconds));
    }
}

void DailyCopyLayer::getTime() {
    const auto show = [this](const OpenDailyCopyRequest::Reply& reply) {
        // Must come before updateAll, because the experience page reads the attempts while it is
        // drawn.
        copies_->setAttempts(reply.dailyCopySnaps);
        updateAll();
    };
    // Entering again would otherwise start the new subscription while the earlier one is still
    // held.
    opened_.cancel();
    opened_ = NetworkManager::keepFresh<OpenDailyCopyRequest>(this, {}, Wait::None, show);
}

void DailyCopyLayer::updateAll() {
    auto* caption = root_->find<engine::Label>("Label_30");
    // The copies' pages use the three panels of the board instead, so this one gives way to them.
    panel_->setVisible(mode_ == DailyPage::Endless || mode_ == DailyPage::Battlefield);
    switch (mode_) {
        case DailyPage::Endless: caption->setText("无限挑战"); return updateEndless();
        case DailyPage::Battlefield: caption->setText("战场"); return updateBattlefield();
        case DailyPage::ExperienceCopy: caption->setText("经验副本"); return copies_->showExperience();
        case DailyPage::AdvanceCopy: caption->setText("军衔进阶副本"); return copies_->showAdvance();
        case DailyPage::Convoy:
        case DailyPage::WorldBoss: return copies_->showDifficulties();
    }
}

void DailyCopyLayer::updateEndless() {
    copies_->hide();
    panel_->find<ui::Image>("picture")->setImage("richanghuodong/terraces.png");
    panel_->find<engine::Label>("Label_7")->setText("一百关防线，一关比一关坚固。看看你的部队能走多远。");
    panel_->find("rank")->setVisible(true);
    auto* enterButton = panel_->find<ui::Button>("Button_8");
    // Stays off until showPass turns it on, so no run can be started before the pass is known. A
    // refused reply leaves it off.
    enterButton->setTouchEnabled(false);
    enterButton->setColor(kWaitingTint);
    NetworkManager::sendPack(this, GetUnlimitedPassRequest{}, Wait::None, [this](const WuXianLogic::PassState& pass) {
        // The player may have changed to the other tab meanwhile.
        if (!pass.refused && mode_ == DailyPage::Endless) showPass(pass);
    });
}

void DailyCopyLayer::showPass(const WuXianLogic::PassState& pass) {
    // With all of the day's runs left there is nothing to reset, so the button appears once at
    // least one is used.
    panel_->find("reset")->setVisible(pass.left < Terms::kEndlessRunsPerDay);
    auto* attempts = root_->find<engine::Label>("Label_31");
    attempts->setText(fmt::format("剩余次数({}/{})", pass.left, Terms::kEndlessRunsPerDay));
    // Shifted from the place recorded in the constructor; shifting the present position would move
    // the label further left on each refresh.
    attempts->setPosition(attemptsPlace_ + Vec2{kAttemptsShift, 0});
    attempts->setVisible(true);
    auto* enterButton = panel_->find<ui::Button>("Button_8");
    enterButton->setTouchEnabled(true);
    enterButton->setColor(Color::White);
}

void DailyCopyLayer::updateBattlefield() {
    copies_->hide();
    panel_->find<ui::Image>("picture")->setImage("richanghuodong/race.png");
    panel_->find<engine::Label>("Label_7")->setText("两支部队，同一条路。抢在对手之前击破沿途的守军！");
    panel_->find("rank")->setVisible(false);
    panel_->find("reset")->setVisible(false);
    root_->find("Label_31")->setVisible(false);
    auto* enterButton = panel_->find<ui::Button>("Button_8");
    // The button is shared with the endless page, which may have left it switched off and dark
    // while waiting for its reply.
    enterButton->setTouchEnabled(true);
    enterButton->setColor(Color::White);
}

void DailyCopyLayer::enter() {
    if (mode_ == DailyPage::Battlefield) {
        Loading::goTo(Routes::battlefieldScene);
        return;
    }
    // Asks for the pass again instead of keeping the one shown, so the popup starts from the state
    // at the moment of the tap.
    WuXianLogic::getPass(this, [](const WuXianLogic::PassState& pass) {
        auto choice = std::make_unique<WuXianPopLayer>(pass);
        // From the hub the player may back out of the choice. After a won floor, WuXianEndLayer
        // opens the same popup with false.
        choice->setCanClose(true);
        runningScene().add(std::move(choice), OverlayZ::kPopup);
    });
}

void DailyCopyLayer::showRanking() {
    NetworkManager::sendPack(this, RankRequest{.type = RankType::Unlimit}, Wait::AtOnce,
                             [](const RankRequest::Reply& reply) {
                                 if (!reply.refused) runningScene().emplace<WuXianRankLayer>(reply.unlimitRankDataList);
                             });
}

void DailyCopyLayer::resetAttempts() {
    // Checked here first, so a player whose level is too low gets the message without a request
    // being sent.
    if (!mayReset()) {
        ShowText::createAndRun("VIP等级不足");
        return;
    }
    NetworkManager::sendPack(this, VipFunRequest{.funID = VipFunction::ResetEndless, .number = 0},
                             [this](const VipFunRequest::Reply& reply) {
                                 if (reply.result != Constant::Network::CODE_SUCCESS) return;
                                 // On the endless page this asks for the pass again, so the new
                                 // count comes from the server and is not worked out here.
                                 updateAll();
                                 ShowText::createAndRun("重置成功！");
                             });
}

void DailyCopyLayer::showHelp() const {
    Tool::createHelpLayer(mode_ == DailyPage::Battlefield ? kBattlefieldHelp : kEndlessHelp);
}

/// The hub on its backdrop.
class TaskLayer : public BaseLayer {
public:
    explicit TaskLayer(DailyPage mode) {
        setBackground("tongyong/beijingtu_1.jpg");
        emplace<DailyCopyLayer>(mode);
    }
};

// Nests the hub in its backdrop and that in the main scene. The caller owns the scene and has to
// show it.
std::unique_ptr<Scene> Routes::dailyScene(DailyPage page) {
    auto scene = std::make_unique<NewMainScene>();
    scene->backToTown();
    scene->emplace<TaskLayer>(page);
    return scene;
}

}  // namespace salient
