/*
 * Puts the troop page on a scene and guides the player across it with two overlays: help_ for the
 * main tutorial and localHelp_ for hints on advancing, star-up and equipment. addHelpLayer() takes
 * up the lesson, shows its due cue and then looks for a hint. Popups and taps call showHelpLayer()
 * or showLocalHelpLayer() again, often with the control to point at. The first acts on special
 * cues before it looks in kTurns; the second looks in kHints.
 */
#include "client/Layer/Troop/TroopLayer.h"

#include <algorithm>

#include "client/Com/Routes/Equipment.h"
#include "client/Com/Routes/LineUp.h"
#include "client/Com/Routes/Town.h"
#include "client/Com/Routes/Troop.h"
#include "client/Global/Formation.h"
#include "client/Global/HelpLogic.h"
#include "client/Layer/Troop/Lineup.h"
#include "client/Layer/Troop/MainPanel.h"
#include "client/Layer/Troop/NewTroopMain.h"
#include "client/Layer/Troop/PropertyPanel.h"
#include "client/Layer/Troop/TroopBar.h"
#include "client/Layer/Troop/TroopLesson.h"
#include "client/Scene/NewMainScene.h"
#include "client/Widget/Card/FormationControlThree.h"
#include "client/Widget/Overlay.h"
#include "client/Widget/Popup/CoverLayerManager.h"
#include "client/Widget/Transition/Loading.h"

namespace salient {
namespace {

using TroopLesson::Deed;
using enum TroopLayer::HelpButton;

constexpr float kEntryDelay = 0.4f;
constexpr int kLessonZ = 15000;
constexpr int kHintZ = 30000;
/// Above the page, and below the shell's bars.
constexpr int kEntryCoverZ = 1;
/// Where the hole lies when a popup has handed over no control.
constexpr Vec2 kNoTarget{900, 100};

// Zero and the negative numbers are no buttons. showHelpLayer() gives up over a missing control
// only for numbers above kNowhere, so special targets must not be positive.
constexpr int kNowhere = 0;
constexpr int kGivenTarget = -1;
constexpr int kSubjectCard = -2;
constexpr int kSubjectPlace = -3;

/// The cues of the main tutorial that only point at something.
struct Turn {
    Cue cue;
    int button = kNowhere;
};
// A due cue that is not listed shows nothing. An entry without a button, such as ExplainImproving,
// is shown without pointing at a control.
constexpr Turn kTurns[] = {
    {Cue::ArtilleryPlace, kThirdSlot},
    {Cue::ArtilleryCard, kArtilleryToPick},
    {Cue::ArtillerySave, kSaveLineUp},
    {Cue::ArtilleryFielded, kBack},
    {Cue::EquipmentCard, kTankCard},
    {Cue::EquipmentPlace, kEquipPlace},
    {Cue::EquipmentPutOn, kGivenTarget},
    {Cue::ExplainImproving},
    {Cue::ImprovingPlace, kEquipPlace},
    {Cue::ImprovingTab, kEquipLevelTab},
    {Cue::ImprovingConfirm, kEquipLevelUp},
    {Cue::ImprovingClose, kEquipClose},
    {Cue::AnnounceReturn},
    {Cue::ReturnToTown, kBack},
};

struct Hint {
    Cue cue;
    int button;
};
constexpr Hint kHints[] = {
    {Cue::AdvanceCard, kSubjectCard},      {Cue::AdvanceButton, kAdvance},
    {Cue::AdvanceConfirm, kGivenTarget},   {Cue::StarUpCard, kSubjectCard},
    {Cue::StarUpButton, kStarUp},          {Cue::StarUpConfirm, kGivenTarget},
    {Cue::EquipAdvanceCard, kSubjectCard}, {Cue::EquipAdvancePlace, kSubjectPlace},
    {Cue::EquipAdvanceTab, kGivenTarget},  {Cue::EquipAdvanceConfirm, kGivenTarget},
};
// The order is the priority: addHelpLayer() stops at the first guide that has something to show.
constexpr int kHintsOfScreen[] = {WeakGuide::Advance, WeakGuide::StarUp, WeakGuide::EquipAdvance};
// Taken from the advance guide but used for all three, so their card cues must share this
// sub-step.
constexpr int kFirstSubStep = subStepOf(Cue::AdvanceCard);

/// The hub's own lessons do not show on the troop screen.
class TroopScene : public NewMainScene {
public:
    using NewMainScene::NewMainScene;
    void showHelpLayer(Node* = nullptr, Node* = nullptr) override {}
};

/// Nothing while no lesson is on that asks for something to be done.
std::optional<Deed> deedOfLesson() {
    if (HelpLogic::isOn(Lesson::FieldArtillery)) return TroopLesson::fieldArtillery();
    if (HelpLogic::isOn(Lesson::WearEquipment)) return TroopLesson::wearEquipment();
    if (HelpLogic::isOn(Lesson::ImproveEquipment)) return TroopLesson::improveEquipment();
    return std::nullopt;
}

}  // namespace

std::unique_ptr<Scene> Routes::troopScene(Id soldierID) {
    auto scene = std::make_unique<TroopScene>(HubOptions{.uifiles = {"res/package/budui_1.plist"}});
    auto* layer = scene->add(std::make_unique<TroopLayer>(soldierID), {}, GuideHost::kLayerTag);
    scene->topBar()->useBackBtn();
    scene->setBack([layer] {
        // The layer may be gone when Loading runs this, hence the Ref and its test. If it is still
        // there, the due cue is handled once more before the town is built.
        Loading::goTo(
            [host = Ref(layer)] {
                if (host) host->showHelpLayer();
                return Routes::townScene();
            },
            0);
    });
    return scene;
}

TroopLayer::TroopLayer(Id soldierID) {
    page_ = add(std::make_unique<NewTroopMain>(soldierID), {}, kPageTag);
    // The page waits for the guide, which may have something to say about it.
    helpCover_ = CoverLayerManager::create(*this, kEntryCoverZ);
    helpCover_->setOutTouchEnabled(false);

    keepLessonTrue(this);
    enableUpdate();
}

void TroopLayer::onUpdate(float /*seconds*/) {
    // When the followed hint reports that it no longer fits the page, the whole round of guidance
    // starts again.
    if (localHelp_.follow(*page_, holds<Veil, Lineup>(runningScene()))) addHelpLayer();
}

void TroopLayer::addHelpLayer() {
    // Has to go first: hideHelpLayer(), which a guide without a subject calls below, starts
    // another round for as long as a hint is up.
    removeLocalHelp();
    delay(kEntryDelay, [this] {
        Scene* stage = stageOf(*this);
        // The layer may have left its scene during the delay.
        if (!stage) return;
        // Sets the cue that showHelpLayer() reads, so the two must keep this order.
        takeUpLesson();
        showHelpLayer(stage);
        for (const int guide : kHintsOfScreen) {
            if (showLocalHelpLayer(cueAt(guide, kFirstSubStep))) break;
        }
        // The cover holds back touches until the first round is through; later rounds find it
        // gone.
        if (helpCover_) helpCover_->removeFromParent();
    });
}

/// A lesson begins with its first cue here. One whose deed is done, or cannot be done, is reported and passed over.
void TroopLayer::takeUpLesson() {
    if (HelpLogic::isOn(Lesson::FieldArtillery)) {
        const Deed deed = TroopLesson::fieldArtillery();
        if (deed == Deed::Impossible) {
            HelpLogic::sendNewMsg();
            help_.remove();
        } else {
            // If the artillery is already fielded, the lesson skips to its last cue here;
            // otherwise it starts at the empty place.
            HelpLogic::goOnWith(deed == Deed::Done ? Cue::ArtilleryFielded : Cue::ArtilleryPlace);
        }
    }
    // The lessons are tested one after another without else, so a report that moves the tutorial
    // on can start the next lesson in the same call.
    if (HelpLogic::isOn(Lesson::WearEquipment)) {
        deedOfLesson() == Deed::Open ? HelpLogic::goOnWith(Cue::EquipmentCard) : HelpLogic::sendNewMsg();
    }
    if (HelpLogic::isOn(Lesson::ImproveEquipment)) {
        deedOfLesson() == Deed::Open ? HelpLogic::goOnWith(Cue::ExplainImproving) : HelpLogic::sendNewMsg();
    }
}

void TroopLayer::resumeLesson() {
    // A popup of the lesson leads on, or back, when it closes.
    const bool isElsewhere =
        holds<CoverLayerManager, EquipmentPopup>(runningScene()) || Routes::troopSelectionButton() != nullptr;
    // deedOfLesson() gives a value only while one of the three lessons is on; outside them nothing
    // is repeated.
    if (deedOfLesson() && !isElsewhere) repeatLesson();
}

void TroopLayer::repeatLesson() {
    // The strip still shows what was not saved.
    if (HelpLogic::isOn(Lesson::FieldArtillery)) page_->strip()->uplist();
    takeUpLesson();
    showHelpLayer(&runningScene());
}

void TroopLayer::showHelpLayer(Node* parent, Node* target) {
    // The player may have skipped the rest.
    if (HelpLogic::isBeyond(Lesson::Last)) return help_.remove();
    // A case that returns has dealt with the cue completely; one that breaks goes on to show its
    // entry in kTurns.
    switch (HelpLogic::dueCue()) {
        case Cue::ArtilleryFielded:
            if (deedOfLesson() != Deed::Done) {
                // While the selection is open, the line-up has yet to be saved.
                if (!Routes::troopSelectionButton()) repeatLesson();
                return;
            }
            HelpLogic::reportEarly();
            break;
        case Cue::ArtilleryLeft: return HelpLogic::begin(Lesson::SecondStage);
        case Cue::EquipmentPutOn:
            // The button to point at comes from the selection popup. A call without it means there
            // is nothing to point at, so the lesson starts over.
            if (!target) return repeatLesson();
            break;
        case Cue::EquipmentDone:
        case Cue::ImprovingDone:
            // If the equipment is still not worn or improved, the lesson repeats. Otherwise it is
            // reported, and the call below shows the cue that is due after that, without the old
            // target.
            if (deedOfLesson() == Deed::Open) return repeatLesson();
            HelpLogic::sendNewMsg();
            return showHelpLayer(parent);
        case Cue::ExplainImproving:
        case Cue::ImprovingPlace:
            // The cue points at an equipment place of the card on the page, so the page must show
            // the tank first.
            if (const SoldierSnap* tank = TroopLesson::tank()) page_->showCard(tank->soldierID);
            break;
        case Cue::ImprovingClose:
            HelpLogic::reportEarly();
            HelpLogic::sendNewMsg(Lesson::BackToTown);
            break;
        case Cue::ReturnDone: HelpLogic::sendNewMsg(); return help_.remove();
        default: break;
    }

    const Turn* turn = HelpLogic::findDue(kTurns);
    if (!turn) return;
    const Node* control = turn->button == kGivenTarget ? target : getHelpLayerButton(turn->button);
    // A real button that is not on the screen shows nothing. The special targets go on: kNowhere
    // with an empty point, kGivenTarget with the fixed place below.
    if (!control && turn->button > kNowhere) return;
    GuidePoint point = control ? GuidePoint(control) : GuidePoint();
    if (!control && turn->button == kGivenTarget) point = kNoTarget;
    // The tap calls back without arguments, so the cue due by then is looked up afresh.
    help_.show(
        {.cue = turn->cue, .point = point, .parent = parent, .z = kLessonZ, .onTap = [this] { showHelpLayer(); }});
}

void TroopLayer::hideHelpLayer() {
    // Does nothing unless a hint is up, which keeps failed tries from starting new rounds.
    if (localHelp_) addHelpLayer();
}

bool TroopLayer::showLocalHelpLayer(Cue cue, Node* target) {
    const int guide = stepOf(cue);
    if (guide == WeakGuide::Recruit) return false;
    const std::optional<GuideSubject> subject = HelpLogic::getLocalHelpIsAction(guide);
    if (!subject) {
        hideHelpLayer();
        return false;
    }

    // PropertyPanel::tapPlace() reads this to choose the tab that it points at.
    guideState.HELP_TROOP_BTNINDEXT = guide;
    // It leads on only from the card that it is about.
    if (page_->selectedCard() != subject->soldierID) cue = cueAt(guide, kFirstSubStep);
    const auto hint = std::ranges::find(kHints, cue, &Hint::cue);
    if (hint == std::end(kHints)) return false;
    if (hint->button == kSubjectCard) {
        // Passed as a function instead of a node, so the card's button can be looked up anew in
        // the strip.
        const auto find = [this, card = subject->soldierID] { return page_->strip()->idByBtn(card); };
        localHelp_.show(hint->cue, find, runningScene(), OverlayZ::kTopBar);
        return true;
    }
    const auto control = [&]() -> Node* {
        switch (hint->button) {
            case kGivenTarget: return target;
            case kSubjectPlace: return page_->mainPanel()->equipPlace(subject->slot);
            default: return getHelpLayerButton(hint->button);
        }
    }();
    // A popup brings its own control; what is on the page lies below the popups and the function bar.
    const int z = hint->button == kGivenTarget ? kHintZ : OverlayZ::kTopBar;
    // Without a control nothing is drawn, yet the result is still true: the guide has a subject,
    // and addHelpLayer() tries no further one.
    if (control) localHelp_.show(hint->cue, control, runningScene(), z);
    return true;
}

Node* TroopLayer::getHelpLayerButton(int number) {
    // Null while no equipment popup is open; the three cases that need it then return null as
    // well.
    const auto* popup = runningScene().tryChild<EquipmentPopup>(EquipmentPopup::kTag);
    switch (number) {
        // Body part 0 of the card that the page shows at the moment.
        case kEquipPlace: return page_->mainPanel()->equipPlace(0);
        case kEquipClose: return popup ? popup->closeButton() : nullptr;
        case kEquipLevelTab: return popup ? popup->levelTab() : nullptr;
        case kEquipLevelUp: return popup ? popup->levelUpButton() : nullptr;
        case kBack: return runningScene().child<HeadBar>(HeadBar::kTag)->backBtn();
        case kAdvance: return page_->troopBar()->button(TroopBar::Button::Advance);
        case kStarUp: return page_->troopBar()->button(TroopBar::Button::StarUp);
        case kArtilleryToPick: return Routes::troopSelectionCell(Occupation::Artillery);
        case kThirdSlot: return page_->strip()->helpBtnAt(3);
        case kSaveLineUp: return Routes::troopSelectionButton();
        case kTankCard: {
            const SoldierSnap* tank = TroopLesson::tank();
            // Without a tank there is no button, and showHelpLayer() then leaves the cue unshown.
            return tank ? page_->strip()->idByBtn(tank->soldierID) : nullptr;
        }
        // Also reached by kNowhere and kGivenTarget, which callers may pass without a test of
        // their own.
        default: return nullptr;
    }
}

}  // namespace salient
