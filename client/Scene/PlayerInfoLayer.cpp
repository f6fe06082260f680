/*
 * Builds the top bar from a layout and keeps it in step with PlayerInfo::state. While the bar is
 * on stage, a listener redraws the texts, bars, badge and marks, and runs the coin and diamond
 * counters to their new amounts. Task changes and the end of a scene transition both lead through
 * checkTask() to showTastWind(), which opens the task list. IS_IN_TASKLAYER is shared with the
 * tracker and keeps a second list from opening. Lesson state decides whether the controls respond
 * and whether the prompt is held back.
 */
#include "client/Scene/PlayerInfoLayer.h"

#include <algorithm>

#include "client/Com/Routes/Achievements.h"
#include "client/Com/Routes/Profile.h"
#include "client/Com/Routes/Shop.h"
#include "client/Com/Routes/Tasks.h"
#include "client/Com/Routes/Toast.h"
#include "client/Com/Routes/Vip.h"
#include "client/Com/Routes/Welfare.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/Lookups.h"
#include "client/Global/MsgQueue.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "client/Global/RedPointSystem/ActivityRed.h"
#include "client/Global/RedPointSystem/ShowRedPoint.h"
#include "client/Global/Stamina.h"
#include "client/Global/TaskRow.h"
#include "client/Network/NetworkManager.h"
#include "client/Scene/NoticeMarquee.h"
#include "client/Scene/ShowCard.h"
#include "client/Scene/TaskManager.h"
#include "client/Widget/Colors.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/RunLabel.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "common/Data/Tool.h"
#include "common/Protocol/Mail.h"
#include "common/Protocol/Player.h"
#include "engine/Skeleton/Skeleton.h"
#include "engine/UI/LoadingBar.h"

namespace salient {
namespace {

// The layout's widgets.
constexpr const char* kLevelPanel = "Image_7";
constexpr const char* kStaminaPanel = "Image_7_0";
constexpr const char* kCoinPanel = "Image_7_1";
constexpr const char* kDiamondPanel = "Image_7_2";
constexpr const char* kShortcuts = "shortcuts";
constexpr const char* kAchievements = "Image_54";
constexpr const char* kActivities = "Image_54_0";

constexpr int kTrackerTag = 2015;
constexpr Vec2 kRedPoint{55, 55};
constexpr Vec2 kYellowMark{10, 55};
constexpr Vec2 kVipPlace{30, 0};
constexpr int kMaxVipBadge = 12;
constexpr float kCountSeconds = 0.5f;

/// In these lessons the tutorial opens the task list itself, or must not be disturbed.
constexpr int kQuietLessons[] = {Lesson::FirstTask, Lesson::SecondTask, Lesson::Supply, Lesson::Stamina};
constexpr float kTaskCheckSeconds = 0.2f;
constexpr float kRevealSeconds = 1.3f;
// Marks the pending opening of the task list, so that onExit() can find and cancel it.
constexpr int kPromptAction = 1;

// Keeps the pointer, not the text, so callers must pass something lasting, such as the literals
// below.
std::function<void()> explain(const char* text) {
    return [text] { Routes::showToast(text); };
}

void setText(const Node& parent, std::string_view label, std::string text) {
    parent.find<engine::Label>(label)->setText(std::move(text));
}

// A `full` of 0 or less gives a full bar instead of a division by zero; 30 of 120 gives 25
// percent.
void fillBar(const Node& panel, int value, int full) {
    panel.find<ui::LoadingBar>("ProgressBar_11")->setPercent(full > 0 ? 100.0 * value / full : 100);
}

void showAtOnce(RunLabel& counter, int number) {
    counter.setStart(number);
    counter.setText(std::to_string(number));
}

bool isQuietStep() {
    return std::ranges::any_of(kQuietLessons, HelpLogic::isOn);
}

}  // namespace

std::unique_ptr<HeadBar> Routes::headBar() {
    return std::make_unique<PlayerInfoLayer>();
}

// addCounter() runs in the initializer list and uses `layout_`, so `layout_` must stay declared
// before the counters and buttons.
PlayerInfoLayer::PlayerInfoLayer()
    : layout_(add(csh::createNormal("res/ncsui/zhuye_1.json"))),
      selfBtn_(layout_->child("Image_2")),
      backBtn_(layout_->child<ui::Button>("backBtn")),
      coins_(addCounter(kCoinPanel)),
      diamonds_(addCounter(kDiamondPanel)),
      maxStamina_(DataManager::requireItem("PlayerTemp", "tempID", 1).integer("maxRecoveryTiLi")) {
    UIScale::place(layout_.get(), {0, UIScale::disSize.height});
    wireControls();
    PlayerInfoLayer::useHeadBtn();

    // The tracker and the shortcuts hang under the marquee, whose distance from the top depends on the screen's shape.
    UIScale::place(add(std::make_unique<TaskManager>(), 0, kTrackerTag), NoticeMarquee::kPlace);
    // The tracker hangs on the bar and the shortcuts in the layout, so the tracker's height is
    // converted through world space. The tracker must be added and placed first, or there is no
    // position to copy.
    layout_->child(kShortcuts)->setY(layout_->toLocal(helpTask()->worldPosition()).y);
    getTask();
}

/// A counting label in the place of the panel's plain one.
RunLabel* PlayerInfoLayer::addCounter(std::string_view panel) {
    auto* plain = layout_->child(panel)->child<engine::Label>("Label_10");
    // The plain label stays, hidden, as the template: the counter takes over its font size, anchor
    // and position, and shrinks to its size when a number is long.
    plain->setVisible(false);
    auto* counter = plain->parent()->emplace<RunLabel>("?", plain->fontSize());
    counter->setAnchor(plain->anchor());
    counter->setPosition(plain->position());
    counter->shrinkToFit(plain->size());
    return counter;
}

void PlayerInfoLayer::wireControls() {
    const std::pair<const char*, std::function<void()>> controls[] = {
        {kLevelPanel, explain("可以通过完成任务，闯关来提升等级")},
        {kStaminaPanel, explain("每6分钟回复1点体力，也可使用仓库中的面包、沙拉、牛排回复")},
        {kCoinPanel, explain("游戏金币")},
        {kDiamondPanel, explain("高级货币，可以通过任务等方式获得，充值当然是最快捷的方式")},
        {"Image_2", Routes::openProfile},
        {"Panel_51", [this] { addPhyPower(); }},
        {"Panel_52", Routes::openCoinPurchase},
        {"Panel_53", Routes::openVip},
        {kAchievements, Routes::openAchievements},
        {kActivities, Routes::openActivityWindow},
        {"Image_54_1", Routes::openVip},
        {"Image_54_2", Routes::openSpecialEvents},
    };
    for (const auto& [name, action] : controls) {
        // Each handler copies its action, since the array is gone by the time of a tap. The lesson
        // is checked at the tap, so the wiring need not be repeated when the tutorial moves on.
        layout_->find<ui::Widget>(name)->onTap([action = action] {
            // The controls are deaf until the tutorial comes to them.
            if (HelpLogic::isOn(Lesson::Stamina) || HelpLogic::isBeyond(Lesson::Stamina)) action();
        });
    }
}

// Past the lesson and with a local index of 1, this is a plain purchase. In all other cases the
// purchase hands back its OK button, which the host's showHelpLayer() can use as the control for
// ConfirmStamina.
void PlayerInfoLayer::addPhyPower() {
    if (HelpLogic::isBeyond(Lesson::Stamina) && guideState.HELP_LOCALINDEXT == 1) return PlayerInfo::buyPower();
    PlayerInfo::buyPower(nullptr, [host = Ref(parent())](Node* okButton) {
        if (!okButton) {
            // Today's stamina was bought up before the lesson came.
            if (!HelpLogic::isOn(Lesson::Stamina)) return;
            // Without a button ConfirmStamina has nothing to point at, so the tutorial skips to
            // Farewell, which needs no control.
            HelpLogic::goOnWith(Cue::Farewell);
        }
        GuideHost::of(host.get()).showHelpLayer(nullptr, okButton);
    });
}

void PlayerInfoLayer::getTask() {
    NetworkManager::sendPack(this, GetAllTaskRequest{}, Wait::AtOnce, [this](const GetAllTaskRequest::Reply& reply) {
        if (!reply.refused) helpTask()->show(reply.taskSnaps);
    });
}

TaskManager* PlayerInfoLayer::helpTask() const {
    return child<TaskManager>(kTrackerTag);
}

void PlayerInfoLayer::useHeadBtn() {
    selfBtn_->setVisible(true);
    backBtn_->setVisible(false);
}

void PlayerInfoLayer::useBackBtn() {
    selfBtn_->setVisible(true);
    backBtn_->setVisible(true);
    showNewUI(false);
}

// Each form builds on the one before: useBackBtn() hides the shortcuts and tracker, this one the
// portrait too, and useNull() the back button as well.
void PlayerInfoLayer::useTaskBtn() {
    useBackBtn();
    selfBtn_->setVisible(false);
}

void PlayerInfoLayer::useNull() {
    useTaskBtn();
    backBtn_->setVisible(false);
}

// Records which parts are visible now, along with the back button's handler, and returns a
// function that puts them back. A screen can so change the bar's form and undo it in one call.
std::function<void()> PlayerInfoLayer::restorer() const {
    std::vector<std::pair<Ref<Node>, bool>> parts;
    for (Node* part : {selfBtn_.get(), layout_->child(kShortcuts), static_cast<Node*>(helpTask())}) {
        parts.emplace_back(part, part->isVisible());
    }
    return [parts, back = backBtn_, isBackShown = backBtn_->isVisible(), onBack = backBtn_->touchHandler()] {
        // The back button stands for the whole bar: if it is gone, so are the other parts.
        if (!back) return;
        for (const auto& [part, isShown] : parts) part->setVisible(isShown);
        back->setVisible(isBackShown);
        back->onTouch(onBack);
    };
}

void PlayerInfoLayer::network_request() {
    NetworkManager::sendPack(this, BuyPowerRequest{}, [](const BuyPowerRequest::Reply& reply) {
        Routes::showToast(reply.result == 1 ? "购买成功" : "购买失败");
    });
}

void PlayerInfoLayer::network_mail() {
    NetworkManager::sendPack(this, GainUnreadMailRequest{}, Wait::None, [](const GainUnreadMailRequest::Reply& reply) {
        if (!reply.refused) PlayerInfo::noteUnreadMail(reply.number);
    });
}

void PlayerInfoLayer::updateTaskUI() {
    Node* banner = tryChild(kBannerTag);
    const std::vector<TaskRow> tasks = currentTaskRows();
    if (!banner || tasks.empty()) return;
    const TaskRow* task = findRecord(tasks, &TaskRow::taskType, TaskType::Main);
    if (!task) task = findRecord(tasks, &TaskRow::taskType, TaskType::Side);
    if (!task) task = &tasks.front();

    // Integer division rounds down, so 2 of 3 gives 66 and the finished look waits for the full
    // target. A target of 0 counts as finished.
    const int percent = task->target > 0 ? 100 * task->progress / task->target : 100;
    auto* title = banner->find<engine::Label>(/*given*/ "title");
    title->setText(fmt::format("{} {}%", task->title, percent));
    title->setTextColor(percent >= 100 ? COLOR_BLUE : COLOR_ORANGE);
    Node* light = banner->find(/*given*/ "light");
    // Stopped before each start, or repeated updates would pile up blink actions on the light.
    light->stopAllActions();
    light->setVisible(percent >= 100);
    if (light->isVisible()) {
        light->run(act::forever(act::sequence({act::fadeIn(0.5f), act::fadeOut(0.5f), act::delay(0.1f)})));
    }
}

void PlayerInfoLayer::showNewUI(bool show) {
    layout_->child(kShortcuts)->setVisible(show);
    helpTask()->setVisible(show);
}

void PlayerInfoLayer::onEnter() {
    // The counters start at the current amounts, so the first countTo() doesn't run up from the
    // placeholder.
    showAtOnce(*coins_, PlayerInfo::state.player.money);
    showAtOnce(*diamonds_, PlayerInfo::state.player.gold);
    listeners_.add(PlayerInfo::keepShown(this, [this] { updatePlayer(); }));
    taskChanges_ = NetworkManager::addPushListener<TaskChangeNotify>(this, [this](const auto&) { checkTask(); });
}

void PlayerInfoLayer::onEnterTransitionFinish() {
    // A change that came while the bar was off stage reached no listener here, so tasks are
    // checked on arrival as well.
    delay(0, [this] { checkTask(); });
}

void PlayerInfoLayer::onExit() {
    listeners_.clear();
    removeTaskEvent();
    // The opening is still waiting: once it is cancelled no list will come, so the flag must be
    // cleared or showTastWind() would go on refusing.
    if (hasAction(kPromptAction)) {
        stopAction(kPromptAction);
        IS_IN_TASKLAYER = false;
    }
}

void PlayerInfoLayer::updatePlayer() {
    selfBtn_->child<ui::Image>("Image_3")->setImage(Tool::getPlayerIcon());
    setText(*selfBtn_, "Image_4/Label_6", PlayerInfo::state.player.name);
    setText(*selfBtn_, "Image_5/Label_6", std::to_string(PlayerInfo::state.fightValue));

    const Node& level = *layout_->child(kLevelPanel);
    setText(level, "Label_9", std::to_string(PlayerInfo::state.player.level));
    setText(level, "Label_10", Tool::numberFormat(PlayerInfo::state.player.exp));
    setText(level, "Label_10_1", Tool::numberFormat(PlayerInfo::state.player.expOfUpgrade));
    fillBar(level, PlayerInfo::state.player.exp, PlayerInfo::state.player.expOfUpgrade);

    const Node& staminaPanel = *layout_->child(kStaminaPanel);
    const int stamina = PlayerInfo::stamina();
    setText(staminaPanel, "Label_10", std::to_string(stamina));
    fillBar(staminaPanel, stamina, maxStamina_);

    coins_->countTo(PlayerInfo::state.player.money, kCountSeconds);
    diamonds_->countTo(PlayerInfo::state.player.gold, kCountSeconds);
    updateActivityRed();
    updateVipNode();
}

void PlayerInfoLayer::updateActivityRed() {
    Node* activities = layout_->find(kActivities);
    const bool isUrgent = ActivityRed::isHasYellow();
    ShowRedPoint::LogicYellow(activities, isUrgent, kYellowMark);
    if (!isUrgent) ShowRedPoint::LogicRed(activities, ActivityRed::isHasRed(), kRedPoint);
    ShowRedPoint::LogicRed(layout_->find(kAchievements), CommonRedPoint::has(CommonRedPoint::Type::Achievement),
                           kRedPoint);
}

void PlayerInfoLayer::updateVipNode() {
    const int level = std::min(PlayerInfo::state.player.vipLevel, kMaxVipBadge);
    // Runs on each player update, so an unchanged level returns early and the running animation
    // isn't restarted. Levels above 12 share one badge: 15 is drawn as 12.
    if (level <= 0 || level == vipShown_) return;
    vipShown_ = level;
    Node* portrait = selfBtn_->child("Image_3");
    portrait->removeChild("vipNode");
    auto* badge = portrait->emplace<engine::Skeleton>("res/ui_animation/vip.json");
    badge->setName("vipNode");
    badge->setPosition(kVipPlace);
    badge->setAnimation(std::to_string(level), true);
}

void PlayerInfoLayer::checkTask() {
    if (isQuietStep()) return;
    delay(kTaskCheckSeconds, [this] {
        // The lesson may have changed during the delay, so it is tested again, but only for the
        // reminder: a queued message opens the list either way. takeMsg() stands first, so the
        // message is taken even when the reminder would be enough.
        const bool remindsNewPlayer = !isQuietStep() && guideState.HELP_INDEXT <= Lesson::Last;
        if (MsgQueue::takeMsg() || (remindsNewPlayer && Tool::getTaskReward())) showTastWind();
    });
}

void PlayerInfoLayer::showTastWind() {
    // Sets the flag and tests its old value in one step, so calls made during the wait below are
    // dropped.
    if (std::exchange(IS_IN_TASKLAYER, true)) return;
    const float wait = IS_IN_RECRUITLAYER ? kRevealSeconds : 0;
    delay(
        wait, [this] { Routes::openTaskList(std::nullopt, parent()); }, kPromptAction);
}

}  // namespace salient
