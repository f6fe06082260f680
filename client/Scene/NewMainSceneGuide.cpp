// The hub shell's part in the tutorial.

#include <algorithm>

#include "client/Global/HelpLogic.h"
#include "client/Global/Lookups.h"
#include "client/Global/RunState.h"
#include "client/Scene/FunctionBar.h"
#include "client/Scene/NewMainScene.h"
#include "client/Scene/TaskManager.h"
#include "client/Widget/Overlay.h"

namespace salient {
namespace {

using enum NewMainScene::HelpButton;

constexpr int kNowhere = 0;
constexpr int kGivenTarget = -1;

enum class Overlay { Show, Close, Leave };
enum class Report {
    Nothing,
    Step,          ///< The step is reported, and the counters move on.
    StepButStay,   ///< It is reported, but has sub-steps left to show.
    OnlyCounters,  ///< It has been reported already.
};

/// What the shell does when the counters stand at `step` and `subStep`.
struct Lesson {
    int step;
    int subStep;
    int button = kNowhere;
    Overlay overlay = Overlay::Show;
    Report report = Report::Nothing;
    bool offersTaskReward = false;
};

constexpr Lesson kLessons[] = {
    {3, 0},
    {.step = 3, .subStep = 1, .overlay = Overlay::Close, .offersTaskReward = true},
    {3, 2, kNowhere, Overlay::Close},
    {5, 0, kMenu},
    {5, 1, kTroops},
    {5, 7, kNowhere, Overlay::Close, Report::Step},
    {.step = 8, .subStep = 0, .overlay = Overlay::Leave, .offersTaskReward = true},
    {10, 0},
    {10, 1, kMenu},
    {10, 2, kTroops},
    {14, 0},
    {14, 1, kAddStamina},
    {14, 2, kGivenTarget},
    {.step = 14, .subStep = 3, .report = Report::StepButStay},
    {.step = 14, .subStep = 4, .overlay = Overlay::Close, .report = Report::OnlyCounters, .offersTaskReward = true},
    {WeakGuide::Advance, 0, kMenu},
    {WeakGuide::Advance, 1, kTroops},
    {WeakGuide::StarUp, 0, kMenu},
    {WeakGuide::StarUp, 1, kTroops},
    {WeakGuide::EquipAdvance, 0, kMenu},
    {WeakGuide::EquipAdvance, 1, kTroops},
    {WeakGuide::Promotion, 0, kMenu},
    {WeakGuide::Promotion, 1, kCommander},
    {WeakGuide::CommanderSkill, 0, kMenu},
    {WeakGuide::CommanderSkill, 1, kCommander},
    {WeakGuide::CommanderEquip, 0},
    {WeakGuide::CommanderEquip, 1, kMenu},
    {WeakGuide::CommanderEquip, 2, kCommander},
};

bool isWeak(const Lesson& lesson) {
    return lesson.step >= WeakGuide::First;
}

const Lesson* dueLesson() {
    const auto* lesson =
        std::ranges::find_if(kLessons, [](const Lesson& row) { return HelpLogic::standsAt(row.step, row.subStep); });
    if (lesson == std::end(kLessons)) return nullptr;
    return !isWeak(*lesson) || HelpLogic::getLocalHelpIsAction(lesson->step) ? lesson : nullptr;
}

void report(const Lesson& lesson) {
    if (lesson.report == Report::Step || lesson.report == Report::StepButStay) HelpLayer::save();
    if (lesson.report == Report::StepButStay) {
        runState.HELP_INDEXT = lesson.step;
        runState.HELP_LOCALINDEXT = lesson.subStep;
    } else if (lesson.report == Report::OnlyCounters) {
        runState.HELP_INDEXT = lesson.step + 1;
        runState.HELP_LOCALINDEXT = 0;
    }
}

}  // namespace

Node* NewMainScene::getHelpLayerButton(int number) {
    if (number == kTask || number == kTaskAgain) return topBar_->helpTask()->img_1();
    if (number == kAddStamina) return topBar_->getAddPowerButton();
    const FunctionBar* bar = functionBar();
    if (!bar) return nullptr;
    switch (number) {
        case kMenu: return bar->btn_function();
        case kTroops: return bar->helpListItem(1);
        case kCommander: return bar->helpListItem(3);
        case kEncyclopedia: return bar->helpListItem(5);
        default: return nullptr;
    }
}

void NewMainScene::showHelpLayer(Node* parent, Node* target) {
    const Lesson* lesson = dueLesson();
    if (!lesson) return;
    const Node* control = lesson->button == kGivenTarget ? target : getHelpLayerButton(lesson->button);
    if (lesson->button != kNowhere && !control) return;

    report(*lesson);
    if (lesson->offersTaskReward) checkTastReward();
    if (lesson->overlay == Overlay::Leave) return;
    if (lesson->overlay == Overlay::Close && help_) return help_.remove();

    HelpSlot::SubStep next{.step = isWeak(*lesson) ? lesson->step : lesson->step + 1,
                           .subStep = lesson->subStep + 1,
                           .point = control ? GuidePoint(control) : GuidePoint(),
                           .parent = parent,
                           .onTap = [this] { showHelpLayer(); }};
    // A mere hint leaves the function bar above it, free to use.
    if (isWeak(*lesson) && lesson->button == kMenu) next.z = OverlayZ::kTopBar;
    help_.show(std::move(next));
}

void NewMainScene::checkHelp() {
    if (runState.HELP_LOCALINDEXT != 0) return;
    if (const std::optional<int> guide = HelpLogic::firstWeakGuide()) {
        runState.HELP_INDEXT = *guide;
        showHelpLayer(this);
    }
}

void NewMainScene::checkTastReward() {
    if (Tool::getTaskReward()) topBar_->showTastWind();
}

}  // namespace salient
