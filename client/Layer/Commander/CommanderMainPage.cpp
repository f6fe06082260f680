/*
 * Builds the commander page and runs its chain of hints. A selection in the strip reaches `show`,
 * which hands the entry to the panel. Entering the page, or turning to the commander in use, sets
 * the countdown in `searchIn_`, which `onUpdate` runs down while nothing covers the page.
 * `checkHelp` then offers its guides to `showLocalHelpLayer` until one has both an action and a
 * control. Popups move a hint on through that same method, and `endHint` sets the countdown again
 * once a hint is gone.
 */
#include "client/Layer/Commander/CommanderMainPage.h"

#include "client/Com/Routes/Commander.h"
#include "client/Com/Routes/Town.h"
#include "client/Global/HelpLogic.h"
#include "client/Global/PlayerInfo.h"
#include "client/Layer/Commander/CommanderScene.h"
#include "client/Layer/Commander/CommanderSkillMain.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Overlay.h"
#include "client/Widget/Transition/Loading.h"

namespace salient {
namespace {

constexpr float kHintDelay = 0.3f;
constexpr int kHintZ = 30000;
/// A hint's first sub-step on the page, which finds its own control.
constexpr int kFirstSubStep = subStepOf(Cue::PromotionButton);
// The order is the priority: `checkHelp` stops at the first guide that can be shown.
constexpr int kSearchOrder[] = {WeakGuide::Promotion, WeakGuide::CommanderSkill, WeakGuide::AutoPlay,
                                WeakGuide::Robbery,   WeakGuide::Compose,        WeakGuide::CommanderEquip};

int commanderInUse() {
    return PlayerInfo::state.currentLeader ? PlayerInfo::state.currentLeader->leaderTempID : 0;
}

}  // namespace

CommanderMainPage::CommanderMainPage() {
    setTag(kPageTag);
    setBackground("res/not_package/zhihuiguanzhuye/bg.png");
    showBack([] { Loading::goTo(Routes::townScene); });
    showFunctionBar();

    comMainCenter_ = emplace<ComMainCenter>();
    comMainButtom_ = emplace<ComMainButtom>();
    for (Node* part : {static_cast<Node*>(comMainCenter_.get()), static_cast<Node*>(comMainButtom_.get())}) {
        UIScale::place(part);
    }
    comMainButtom_->setListener([this](const CommanderEntry& selected) { show(selected); });
}

void CommanderMainPage::show(const CommanderEntry& selected) {
    // Compared before `update` gives the panel the new entry. A redraw of the same commander then
    // leaves his hint alone.
    const bool isAnother = selected.leaderTempID != comMainCenter_->leaderTempID();
    comMainCenter_->update(selected);
    if (!isAnother) return;
    localHelp_.remove();
    if (selected.leaderTempID == commanderInUse()) searchIn_ = kHintDelay;
}

void CommanderMainPage::onEnter() {
    // Added on entering and cleared in `onExit`, so a page that is entered again does not listen
    // twice.
    listeners_.add(PlayerInfo::keepShown(this, [this] { comMainButtom_->update(); }));
    searchIn_ = kHintDelay;
    enableUpdate();
}

void CommanderMainPage::onExit() {
    listeners_.clear();
    localHelp_.remove();
    guideState.HELP_LOCALINDEXT = 0;
}

void CommanderMainPage::onUpdate(float seconds) {
    if (localHelp_.follow(*comMainCenter_, isCovered())) searchIn_ = kHintDelay;
    // The countdown stands still under a cover and goes on from where it was. At 0.125 s a frame,
    // 0.3 falls to 0.175, then 0.05, and the third frame searches.
    if (!searchIn_ || isCovered()) return;
    *searchIn_ -= seconds;
    if (*searchIn_ <= 0) checkHelp();
}

/// Whether a popup or the skill page lies over the panel that hints begin on.
bool CommanderMainPage::isCovered() const {
    return holds<Veil, CommanderSkillMain>(*this) || holds<Veil, CommanderSkillMain>(runningScene());
}

void CommanderMainPage::checkHelp() {
    // Cleared first, so a search that finds nothing is not repeated every frame.
    searchIn_.reset();
    for (const int guide : kSearchOrder) {
        if (showLocalHelpLayer(cueAt(guide, kFirstSubStep))) return;
    }
}

Node* CommanderMainPage::getHelpLayerButton(int number) {
    switch (number) {
        case kPromotion: return comMainCenter_->btn_uplv();
        case kSkills:
        case kSkillsAgain: return comMainCenter_->btn_skill();
        // Slots count from 1 and start at number 4, so 4 gives `equp(1)` and 5 gives `equp(2)`.
        default: return comMainCenter_->equp(number - kFirstSlot + 1);
    }
}

// Returns true only when a hint is now on show; a cue without an action or a control also ends the
// hint before it.
bool CommanderMainPage::showLocalHelpLayer(Cue cue, Node* target) {
    const bool isOnPage = subStepOf(cue) == kFirstSubStep;
    const std::optional<GuideSubject> subject = HelpLogic::getLocalHelpIsAction(stepOf(cue));
    // The hints are about the commander in use, so the popups of another show none.
    if (!isOnPage && comMainCenter_->leaderTempID() != commanderInUse()) target = nullptr;
    if (subject) {
        guideState.HELP_TROOP_BTNINDEXT = stepOf(cue);
        switch (cue) {
            case Cue::PromotionButton: target = getHelpLayerButton(kPromotion); break;
            case Cue::CommanderSkillButton: target = getHelpLayerButton(kSkills); break;
            case Cue::CommanderEquipCommander: target = getHelpLayerButton(kFirstSlot + subject->slot - 1); break;
            default: break;  // A popup's control, or another screen's guide.
        }
    }
    if (!subject || !target) {
        endHint();
        return false;
    }
    if (!isOnPage) {
        localHelp_.show(cue, target, runningScene(), kHintZ);
        return true;
    }
    // Selecting comes before the hint is shown: a change of commander that reaches `show` removes
    // the hint and sets a countdown, which the next line clears.
    if (comMainCenter_->leaderTempID() != commanderInUse()) comMainButtom_->select(commanderInUse());
    searchIn_.reset();
    localHelp_.show(cue, target, *this, OverlayZ::kTopBar);
    return true;
}

void CommanderMainPage::hideHelpLayer() {
    endHint();
}

/// Makes room for the next hint, if one was shown.
void CommanderMainPage::endHint() {
    // With no hint there is nothing to follow, so the failed tries of `checkHelp` do not set the
    // countdown again.
    if (!localHelp_) return;
    localHelp_.remove();
    searchIn_ = kHintDelay;
}

std::unique_ptr<Scene> Routes::commanderScene() {
    auto scene = std::make_unique<CommanderScene>();
    scene->emplace<CommanderMainPage>();
    return scene;
}

}  // namespace salient
