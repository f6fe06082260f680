// The hub shell's part in the tutorial.

#include <algorithm>

#include "client/Global/HelpLogic.h"
#include "client/Global/Lookups.h"
#include "client/Scene/FunctionBar.h"
#include "client/Scene/NewMainScene.h"
#include "client/Scene/TaskManager.h"
#include "client/Widget/Guide/HintSlot.h"
#include "client/Widget/Overlay.h"

namespace salient {
namespace {

using enum NewMainScene::HelpButton;

// These two share Turn::button with the HelpButton values, so neither may equal one of them.
constexpr int kNowhere = 0;
constexpr int kGivenTarget = -1;

// Show puts the cue on the overlay, Close takes a standing overlay away, and Leave touches
// nothing.
enum class Overlay { Show, Close, Leave };
enum class Report {
    Nothing,
    Step,          ///< The step is reported, and the counters move on.
    Early,         ///< It is reported, but has cues left to show.
    OnlyCounters,  ///< It has been reported already.
};

/// What the shell does when `cue` is due.
struct Turn {
    Cue cue;
    int button = kNowhere;
    Overlay overlay = Overlay::Show;
    Report report = Report::Nothing;
    bool offersTaskReward = false;
    /// For an entry of the menu: what leads back to it once the menu has closed.
    std::optional<Cue> menu{};
};

// A step through the menu takes two rows: ArtilleryMenu points at the menu button, then
// ArtilleryTroops at the entry, naming ArtilleryMenu as its way back. menuTurn() looks rows up by
// cue and stops at the first match, so a cue must not appear twice.
constexpr Turn kTurns[] = {
    {Cue::Commendation},
    {.cue = Cue::FirstClaim, .overlay = Overlay::Close, .offersTaskReward = true},
    {Cue::FirstTaskDone, kNowhere, Overlay::Close},
    {Cue::ArtilleryMenu, kMenu},
    {.cue = Cue::ArtilleryTroops, .button = kTroops, .menu = Cue::ArtilleryMenu},
    {Cue::ArtilleryDone, kNowhere, Overlay::Close, Report::Step},
    {.cue = Cue::SecondClaim, .overlay = Overlay::Leave, .offersTaskReward = true},
    {Cue::ExplainEquipment},
    {Cue::EquipmentMenu, kMenu},
    {.cue = Cue::EquipmentTroops, .button = kTroops, .menu = Cue::EquipmentMenu},
    {Cue::ExplainStamina},
    {Cue::AddStamina, kAddStamina},
    {Cue::ConfirmStamina, kGivenTarget},
    {.cue = Cue::Farewell, .report = Report::Early},
    {.cue = Cue::TutorialDone, .overlay = Overlay::Close, .report = Report::OnlyCounters, .offersTaskReward = true},
    {Cue::AdvanceMenu, kMenu},
    {.cue = Cue::AdvanceTroops, .button = kTroops, .menu = Cue::AdvanceMenu},
    {Cue::StarUpMenu, kMenu},
    {.cue = Cue::StarUpTroops, .button = kTroops, .menu = Cue::StarUpMenu},
    {Cue::EquipAdvanceMenu, kMenu},
    {.cue = Cue::EquipAdvanceTroops, .button = kTroops, .menu = Cue::EquipAdvanceMenu},
    {Cue::PromotionMenu, kMenu},
    {.cue = Cue::PromotionCommander, .button = kCommander, .menu = Cue::PromotionMenu},
    {Cue::CommanderSkillMenu, kMenu},
    {.cue = Cue::CommanderSkillCommander, .button = kCommander, .menu = Cue::CommanderSkillMenu},
    {Cue::ExplainCommanderEquip},
    {Cue::CommanderEquipMenu, kMenu},
    {.cue = Cue::CommanderEquipCommander, .button = kCommander, .menu = Cue::CommanderEquipMenu},
};

// A weak guide's turn counts as due only while getLocalHelpIsAction() holds for its step; other
// turns need only findDue().
const Turn* dueTurn() {
    const Turn* turn = HelpLogic::findDue(kTurns);
    if (!turn) return nullptr;
    const int step = stepOf(turn->cue);
    return !isWeakGuide(step) || HelpLogic::getLocalHelpIsAction(step) ? turn : nullptr;
}

/// The turn whose cue is on show, if that is an entry of the menu.
const Turn* menuTurn() {
    // An entry is told by its `menu` field; for a row such as ArtilleryMenu, which has none, the
    // result is null.
    const auto shown = std::ranges::find(kTurns, HelpLogic::shownCue(), &Turn::cue);
    return shown != std::end(kTurns) && shown->menu ? shown : nullptr;
}

void report(const Turn& turn) {
    switch (turn.report) {
        case Report::Nothing: return;
        case Report::Step: return HelpLayer::save();
        case Report::Early: return HelpLogic::reportEarly();
        case Report::OnlyCounters: return HelpLogic::begin(stepOf(turn.cue) + 1);
    }
}

}  // namespace

Node* NewMainScene::getHelpLayerButton(int number) {
    // The task and stamina controls come first because they sit on the top bar and can be found
    // while there is no function bar.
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
    const Turn* turn = dueTurn();
    if (!turn) return;
    const Node* control = turn->button == kGivenTarget ? target : getHelpLayerButton(turn->button);
    // A turn that names a control waits until that control exists: leaving before report() keeps
    // the step unreported, so a later call can try again.
    if (turn->button != kNowhere && !control) return;

    report(*turn);
    // Comes before the returns below, so SecondClaim, which leaves the overlay alone, still opens
    // the task list when a reward is waiting.
    if (turn->offersTaskReward) checkTastReward();
    if (turn->overlay == Overlay::Leave) return;
    // With no overlay up, a Close turn falls through and is shown like any other.
    if (turn->overlay == Overlay::Close && help_) return help_.remove();

    // A tap re-enters this method, so it shows whatever turn is due by then.
    HelpSlot::SubStep next{
        .cue = turn->cue, .point = control ? GuidePoint(control) : GuidePoint(), .parent = parent, .onTap = [this] {
            showHelpLayer();
        }};
    // A mere hint lies right above the function bar that it points at, and below every popup.
    if (isWeakGuide(stepOf(turn->cue)) && control) next.z = OverlayZ::kFunctionBar;
    help_.show(std::move(next));
}

void NewMainScene::menuClosed() {
    const Turn* turn = menuTurn();
    if (!help_ || !turn) return;
    // With ArtilleryTroops on show, this goes back to ArtilleryMenu, so the overlay points at the
    // menu button again and not at an entry of the closed menu. If nothing is due after that, the
    // overlay goes.
    HelpLogic::goOnWith(*turn->menu);
    dueTurn() ? showHelpLayer() : help_.remove();
}

void NewMainScene::onUpdate(float /*seconds*/) {
    // The menu scrolls under a hint.
    const Turn* turn = help_ ? menuTurn() : nullptr;
    if (turn && isWeakGuide(stepOf(turn->cue))) follow(*help_, getHelpLayerButton(turn->button));
}

void NewMainScene::checkHelp() {
    // A weak guide begins only from a local index of 0, so a call at any other value changes
    // nothing.
    if (guideState.HELP_LOCALINDEXT != 0) return;
    if (const std::optional<int> guide = HelpLogic::firstWeakGuide()) {
        HelpLogic::begin(*guide);
        showHelpLayer(this);
    }
}

void NewMainScene::checkTastReward() {
    if (Tool::getTaskReward()) topBar_->showTastWind();
}

}  // namespace salient
